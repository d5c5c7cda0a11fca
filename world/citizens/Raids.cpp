#include "world/citizens/Raids.h"

#include "battle/Rows.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/Buildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Troops.h"
#include "model/shard/Tiles.h"
#include "world/cities/Stores.h"
#include "world/citizens/Turn.h"
#include "world/war/Battles.h"
#include "world/war/CityAttacks.h"
#include "world/war/Legions.h"

#include <algorithm>

// Raids on players, which give forts a purpose. The raiders have no city that players could attack in return, and have
// a legion only during the attack.

namespace {

constexpr double kPlenty = 1'000'000;        // of coins and points, for any attack
constexpr auto kPeace = 7 * 24h;             // after a move or the founding of a suburb
constexpr auto kTimeBetweenRaids = 3 * 24h;  // on the same player
/// The entry in a player's `fulfilledWishes` that holds the time of the last raid.
constexpr const char* kWasRaided = "was raided";

/// Returns whether the ranks differ by at most a fifth of the player's. Raiders have ranks up to 200, so nobody is
/// close enough to players above rank 250: these are raided by the strongest.
bool isFairOpponent(int raidersRank, int personsRank)
{
    constexpr int kHighestWithFairOpponent = 250;
    constexpr int kLowestOfStrongest = 180;
    if (personsRank > kHighestWithFairOpponent) return raidersRank >= kLowestOfStrongest;
    return std::abs(raidersRank - personsRank) * 5 <= personsRank;
}

/// Returns a city in which the player can be attacked; -1 = none. `movedIn` is the time of the last founding or move.
int64_t findHome(const World& world, const Citizen& person)
{
    if (person.movedIn + kPeace > world.now()) return -1;
    for (const PlayerCityData& home : person.cityData) {
        const auto* place = home.thisShardID > 0 ? world.map.getMapDataShard(home.thisShardID) : nullptr;
        if (place && place->provinceLevel >= kInnerEmpire) return home.thisShardID;  // no attacks in the homeland
    }
    return -1;
}

bool wasRaidedRecently(const Citizen& person, DateTime now)
{
    const auto lastRaid = std::ranges::find(person.fulfilledWishes, kWasRaided, &FulfilledWish::name);
    return lastRaid != person.fulfilledWishes.end() && lastRaid->time + kTimeBetweenRaids > now;
}

/// Chooses the goods of which the player has most, among those that the raider may take, otherwise glory.
CityAttackPrizeTypes choosePrize(World& world, const Citizen& raider, const Citizen& person, int64_t shardID)
{
    const auto store = readStore(world, person, shardID);
    const int level = getResearchLevel(raider.researches, Researches::CityAttack_Pillaging);
    double largest = 0;
    auto prize = CityAttackPrizeTypes::Invalid;
    std::vector<Commodities> allowed;
    if (store && level > 0) allowed = getCityAttackPillageCommodities(level, /*includeAllPrevious=*/true);
    for (const Commodities goods : allowed) {
        const double amount = store->commodities[size_t(toInt(goods))];
        if (amount <= largest) continue;
        largest = amount;
        prize = CityAttackPrizeTypes(toInt(CityAttackPrizeTypes::Pillage) + toInt(goods));
    }
    const bool canTakeGlory = isResearchTypeResearched(raider.researches, Researches::CityAttack_GloryRaid) &&
                              world.alliances.houseOfPlayer(raider.userID) != SenateGods::none;
    return prize == CityAttackPrizeTypes::Invalid && canTakeGlory ? CityAttackPrizeTypes::Glory : prize;
}

/// Creates a legion with as many and as good troops as the raider's rank allows.
Legion& muster(Citizen& raider, int64_t target, DateTime now)
{
    constexpr int kRanksOfACohort = 15;
    constexpr int kMaxCohorts = 15;
    Legion& legion = enlist(raider, /*homeShardID=*/-1);
    const int numCohorts = std::min(2 + raider.rank / kRanksOfACohort, kMaxCohorts);
    fitCohorts(legion, /*barracksRank=*/numCohorts - 1);
    int index = 0;
    for (Cohort_FormationSetup& cohort : *legion.formations) {
        using enum TroopTypes;
        const bool areArchers = index % 3 == 1;  // every third cohort
        ++index;
        const std::vector<TroopTypes> betterTroops =  // the best last
            areArchers ? std::vector{RangedArcher} : std::vector{LightInfantry, Legionary};
        cohort.troopType = Rabble;
        for (const TroopTypes troops : betterTroops)
            if (canMakeTroop(raider.researches, troops)) cohort.troopType = troops;
        cohort.softCap = cohort.currentOccupancy = getFormationNumTroops(eTroopType(toInt(cohort.troopType)));
    }
    legion.healthPercent = legion.fortHealthPercent = 100;
    legion.currentShard = legion.activeShard = legion.currentShardEntityID = -1;
    legion.startShard = legion.destShard = target;
    legion.arrivalTime = now;
    legion.hostile = true;
    return legion;
}

/// Moves the legion to the first tile from which the forum can be attacked. Returns false when there is none.
bool moveWithinReach(Shard& city, const Legion& legion, const Building& forum)
{
    constexpr int kReach = 5;      // tiles
    constexpr int kForumSize = 5;  // tiles, at most
    const EPtr legionOnMap = *city.getEPtr(legion.currentShardEntityID);
    for (int x = forum.X() - kReach; x <= forum.X() + kForumSize + kReach; ++x)
        for (int y = forum.Y() - kReach; y <= forum.Y() + kForumSize + kReach; ++y) {
            if (!Shard::isOnMap(x, y) || city.tile(x, y).combat() != 0 ||  // a legion or army stands there
                !isMapLocationValidForLegionPlacement(city, x, y))
                continue;
            moveLegionTo(city, legionOnMap, {x, y});
            if (canPlayerAttackLocationWithRangeCheck(city, legionOnMap, forum.X(), forum.Y()) == kAccepted)
                return true;
        }
    return false;
}

/// Carries out the attack by the same steps and rules as a player's.
bool attack(World& world, Citizen& raider, const Legion& legion, const Citizen& person, CityAttackPrizeTypes prize)
{
    const int64_t shardID = legion.destShard;
    AttackCityParams attackRequest{
        .thisShardID = shardID, .legionID = legion.legionID, .targetUserID = person.userID, .prize = prize};
    AttackCity_ReturnData attackReply;
    if (attackCity(world, raider, attackRequest, attackReply) != kAccepted) return false;
    Shard& city = world.city(shardID)->shard;
    const Building forum = *city.getBuildingPtr(city.findForum(city.findPlayer(person.userID)));
    if (!moveWithinReach(city, legion, forum)) return false;

    const auto aimAtForum = [&](auto& request) {
        request.thisShardID = shardID;
        request.legionID = legion.legionID;
        request.targetX = forum.X();
        request.targetY = forum.Y();
    };
    PreBattleParams preBattleRequest;
    LockBattleParams lockRequest;
    DoBattleParams battleRequest;
    aimAtForum(preBattleRequest);
    aimAtForum(lockRequest);
    aimAtForum(battleRequest);
    PreBattle_ReturnData preBattleReply;
    LockBattle_ReturnData lockReply;
    if (preBattle(world, raider, preBattleRequest, preBattleReply) != kAccepted) return false;
    lockRequest.checksum = preBattleReply.checksum;
    if (lockBattle(world, raider, lockRequest, lockReply) != kAccepted) return false;

    battle::BattleSetup setup;
    setup.defenders = *FromArray(*lockReply.armySetupData);
    setup.formations = *legion.formations;
    setup.attackersResearch = getAttackerResearchesFromResearchList(raider.researches);
    battle::applyWorldSettings(setup, world.settings());
    if (const auto battle = battle::setUpBattle(setup).battle) {
        battle::placeAll(*battle, int(setup.formations.size()), raider.tacticalPoints(), /*isCaptainInFront=*/false);
        battleRequest.tacticals = battle->tacticals();
    }
    battleRequest.attackerID = lockReply.attackerUID;
    battleRequest.defendedID = lockReply.defenderUID;
    DoBattle_ReturnData battleReply;
    return doBattle(world, raider, battleRequest, battleReply) == kAccepted;
}

void raid(World& world, Citizen& raider, Citizen& person, int64_t shardID)
{
    using enum Researches;
    for (const Researches research : {CityAttack_Pillaging, CityAttack_GloryRaid, Troop_Rabble, Troop_LightInfantry,
                                      Troop_Legionary, Troop_RangedArcher, Troop_Captain})
        grantResearch(raider, research, getResearchRankAtRank(research, raider.rank));
    if (!world.visit(shardID)) return;  // the city can't be read
    const CityAttackPrizeTypes prize = choosePrize(world, raider, person, shardID);
    if (prize == CityAttackPrizeTypes::Invalid) return;

    const int legionID = muster(raider, shardID, world.now()).legionID;
    const Player unchanged = raider;  // the attack costs the raider nothing
    raider.coinBase = raider.imperialPointsBase = raider.tacticalPointBase = kPlenty;
    const bool hasFought = attack(world, raider, *findLegion(raider, legionID), person, prize);
    if (raider.battleLock) endUnfoughtBattle(world, raider);
    raider.coinBase = unchanged.coinBase;
    raider.imperialPointsBase = unchanged.imperialPointsBase;
    raider.tacticalPointBase = unchanged.tacticalPointBase;
    if (Legion& legion = *findLegion(raider, legionID); legion.cityPlayerTarget > 0)
        endCityAttack(world, raider, legion);
    std::erase_if(raider.legions, [&](const Legion& legion) { return legion.legionID == legionID; });
    if (!hasFought) return;
    std::erase_if(person.fulfilledWishes, [](const FulfilledWish& wish) { return wish.name == kWasRaided; });
    person.fulfilledWishes.push_back({{}, kWasRaided, world.now()});
}

}

void extendPeaceFromRaiders(World& world, const Absence& absence)
{
    const DateTime now = world.now();
    const auto hasPeace = [=](const Citizen& citizen) {
        return isPerson(citizen) && (citizen.movedIn + kPeace > now || wasRaidedRecently(citizen, now));
    };
    for (Citizen* person : world.citizens.findAll(hasPeace)) {
        person->movedIn = absence.postponeStart(person->movedIn, kPeace);
        for (FulfilledWish& wish : person->fulfilledWishes)
            if (wish.name == kWasRaided) wish.time = absence.postponeStart(wish.time, kTimeBetweenRaids);
    }
}

/// Lets a citizen without a city raid a player, at most once a day.
void raidPersons(Turn& turn)
{
    const bool livesSomewhere = turn.citizen.cityData[0].thisShardID > 0;
    if (livesSomewhere) return;
    turn.everyDays(1, "raid", [&] {
        World& world = turn.world;
        for (const int64_t userID : world.citizens.ids()) {
            const Citizen* person = world.citizens.read(userID);
            if (!person || !isPerson(*person) || !isFairOpponent(turn.citizen.rank, person->rank)) continue;
            if (!turn.mayHarm(userID) || wasRaidedRecently(*person, world.now())) continue;
            const int64_t home = findHome(world, *person);
            if (home < 0) continue;
            raid(world, turn.citizen, *world.citizens.find(userID), home);
            break;
        }
        return true;
    });
}

/// Fills half of the citizen's store, and adds imperial points, so that players find something to take.
void fillStores(Turn& turn)
{
    constexpr double kFilledPart = 0.5;
    constexpr double kPointsPerRank = 2;
    const int64_t home = turn.citizen.cityData[0].thisShardID;
    if (home <= 0) return;
    turn.everyDays(1, "stores", [&] {
        auto store = readStore(turn.world, turn.citizen, home);
        if (!store) return false;  // the city isn't founded yet
        for (size_t i = 1; i < store->commodities.size(); ++i)
            store->commodities[i] = std::max(store->commodities[i], std::floor(store->commodityCaps[i] * kFilledPart));
        writeStore(turn.world, turn.citizen, *store);
        turn.citizen.imperialPointsBase = std::max(turn.citizen.imperialPointsBase, kPointsPerRank * turn.citizen.rank);
        return true;
    });
}
