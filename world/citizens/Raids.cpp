#include "world/citizens/Raids.h"

#include "base/Find.h"
#include "battle/forts/CityAttackPrizes.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Belongings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/Legions.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchRules.h"
#include "world/cities/Stores.h"
#include "world/citizens/Companions.h"
#include "world/citizens/Correspondence.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Occasions.h"
#include "world/citizens/Senators.h"
#include "world/citizens/Turn.h"
#include "world/politics/Membership.h"
#include "world/war/CityAttacks.h"
#include "world/war/Legions.h"

#include <algorithm>

// Raids on players, which give forts a purpose. The raiders are senators, who have no city that players could attack in
// return, and have a legion only during the raid. It marches to the city and stands before it for a while. Then it
// enters the player's suburb, where the city may strike first, and at last attacks the forum. All of this follows a
// player's rules.

namespace {

// ---- The steps of a raid

/// Returns the village from which the legion comes: by chance one of the nearest, or -1.
int64_t chooseCamp(World& world, int64_t cityShardID)
{
    constexpr size_t kNumNearest = 3;
    std::vector<std::pair<int, int64_t>> villages;  // by the time of the march
    for (const SettlementDefinition& village : world.map.settlementLocations)
        if (!world.places.areBarbariansAt(village.shardID, world.now()))
            villages.emplace_back(getLegionMoveSpeedInSeconds(village.shardID, cityShardID, /*currentEpoch=*/1),
                                  village.shardID);
    if (villages.empty()) return -1;
    std::ranges::sort(villages);
    return villages[nextGenerator(world.chance)() % std::min(villages.size(), kNumNearest)].second;
}

/// Chooses the goods of which the player has most, among those that the raider may take, otherwise glory.
CityAttackPrizeTypes choosePrize(World& world, const Citizen& raider, const Citizen& person, int64_t cityShardID)
{
    const auto store = readStore(world, person, cityShardID);
    const int level = getResearchLevel(raider.researches, Researches::CityAttack_Pillaging);
    double largest = 0;
    auto prize = CityAttackPrizeTypes::Invalid;
    std::vector<Commodities> allowed;
    if (store && level > 0) allowed = getCityAttackPillageCommodities(level, /*includeAllPrevious=*/true);
    for (const Commodities goods : allowed) {
        const double amount = store->amountOf(goods);
        if (amount <= largest) continue;
        largest = amount;
        prize = battle::prizeOf(CityAttackPrizeTypes::Pillage, /*houseBracket=*/-1, goods);
    }
    const bool canTakeGlory = isResearchTypeResearched(raider.researches, Researches::CityAttack_GloryRaid) &&
                              world.alliances.houseOfPlayer(raider.userID) != SenateGods::none;
    return prize == CityAttackPrizeTypes::Invalid && canTakeGlory ? CityAttackPrizeTypes::Glory : prize;
}

IPoint forumOf(World& world, const Raid& raid)
{
    return world.cities.read(raid.cityID)->shard.findForumXYForUserID(raid.targetID);
}

/// Leads the legions of simulated neighbours that have just come home into the city. They don't guard it, and would
/// only bar the raiders' way by chance.
void clearWay(const Turn& turn, const Raid& raid)
{
    World& world = turn.world;
    for (const ShardOccupancyData& resident : std::vector(world.places.at(raid.cityID).residents)) {
        Citizen* neighbour = world.citizens.find(resident.userID);
        if (!neighbour || isPerson(*neighbour)) continue;
        Turn neighboursTurn = turn.turnOf(*neighbour);
        for (Legion& legion : neighbour->legions)
            if (Places::standsAt(legion, legion.homeShard, world.now())) enterHomeCity(neighboursTurn, legion);
    }
}

/// Notes that a legion that guards the city has beaten the raiders, and reports it to the target.
void retreatFromGuard(const Turn& turn, Raid& raid, const Legion& legion)
{
    World& world = turn.world;
    const bool isBeaten = legion.battleAttackCooldown > world.now();  // the guard may be busy with another battle
    if (!isBeaten) return;
    raid.result = RaidResults::Repelled;
    const Legion* guard = findEnemyBeforePlace(turn, legion);
    Citizen* target = world.citizens.find(raid.targetID);
    if (guard && target && guard->UserID != target->userID)
        reportRescue(world, *target, raid.cityID, *world.citizens.read(guard->UserID), turn.citizen);
}

/// Leads the legion into the target's suburb, where it stands before the forum. Returns false if that isn't possible.
bool enterSuburb(const Turn& turn, const Raid& raid, const Legion& legion)
{
    World& world = turn.world;
    const int64_t cityShardID = raid.cityID;
    const Citizen* target = world.citizens.read(raid.targetID);
    if (!target || !turn.mayHarm(raid.targetID) || !world.places.livesIn(raid.targetID, cityShardID) ||
        !world.visit(cityShardID))
        return false;
    constexpr double kPlenty = 1'000'000;
    const double coins = turn.citizen.coinBase;
    const AttackCityParams request{.thisShardID = cityShardID,
                                   .legionID = legion.legionID,
                                   .targetUserID = raid.targetID,
                                   .prize = choosePrize(world, turn.citizen, *target, cityShardID)};
    AttackCity_ReturnData reply;
    turn.citizen.coinBase += kPlenty;  // raids cost nothing
    const ErrorCodes refusal = attackCity(world, turn.citizen, request, reply);
    turn.citizen.coinBase = coins;
    if (refusal != kAccepted) return false;
    turn.citizen.cityAttacks.back().price = 0;
    return moveWithinReach(world.city(cityShardID)->shard, legion, forumOf(world, raid));
}

/// Lets the target's friend strike first, if possible. Returns whether that happened.
bool meetFriend(const Turn& turn, Raid& raid, const Legion& legion)
{
    Citizen* target = raid.hasMetFriend ? nullptr : turn.world.citizens.find(raid.targetID);
    raid.hasMetFriend = true;
    return target && strikeRaiderOfFriend(turn, *target, legion) != Encounter::NoEnemy;
}

void attackForum(const Turn& turn, Raid& raid, const Legion& legion)
{
    World& world = turn.world;
    City* city = world.city(raid.cityID);
    if (!city) return;  // it can't be read
    beginTurnOfCityAttack(world, legion);
    const IPoint forum = forumOf(world, raid);
    if (!moveWithinReach(city->shard, legion, forum)) return;
    const Encounter encounter = fightBattle(world, turn.citizen, legion, raid.cityID, forum);
    if (encounter == Encounter::Defeat) raid.result = RaidResults::Repelled;
    if (encounter != Encounter::Victory) return;
    raid.result = RaidResults::Robbed;
    comfort(turn, *world.citizens.find(raid.targetID), raid.cityID);
}

/// The wish of a raider whom this player has beaten. It is noted until the raider has come again.
std::string revengeOn(int64_t userID) { return "revenge on " + std::to_string(userID); }

/// A raider whose legion has been beaten writes to the target, and leads the next raid, too. After this one, both are
/// even or the raider gives up.
void lookBackOn(Turn& turn, const Raid& raid, const Legion& legion)
{
    World& world = turn.world;
    Citizen* target = world.citizens.find(raid.targetID);
    if (!target) return;
    const std::string wish = revengeOn(target->userID);
    const bool wasRevenge = contains(turn.citizen.fulfilledWishes, wish, &FulfilledWish::name);
    const bool isBeaten = !isAlive(legion) || (wasRevenge && raid.result == RaidResults::Repelled);
    const char* occasion = nullptr;
    if (isBeaten) occasion = wasRevenge ? "RaiderGivesUp" : "RaiderReturns";
    else if (wasRevenge && raid.result == RaidResults::Robbed) occasion = "RaiderAvenged";
    if (!occasion) return;
    if (wasRevenge) eraseFrom(turn.citizen.fulfilledWishes, wish, &FulfilledWish::name);
    else turn.citizen.fulfilledWishes.push_back({{}, wish, world.now()});
    writeLetter(turn, *target, neighbourText("RaidTitle"), nextText(*target, occasion));
}

/// Sends the legion back. Returns false when it can't march: then it disperses.
bool goBack(Turn& turn, Raid& raid, Legion& legion)
{
    if (isAttackingCity(legion)) endCityAttack(turn.world, turn.citizen, legion);
    const MoveLegionParams order{.legionID = raid.legionID, .targetShardID = raid.campID, .asFriend = true};
    if (!turn.call(order).Success) return false;
    raid.stage = RaidStages::GoingBack;
    raid.nextStep = findLegion(turn.citizen, raid.legionID)->arrivalTime;
    return true;
}

/// Raises a legion and sends it to the target's city, where it arrives as an enemy. Returns false if it can't march.
bool setOut(Turn& turn, Raid& raid)
{
    World& world = turn.world;
    Citizen& raider = turn.citizen;
    raid.campID = chooseCamp(world, raid.cityID);
    if (raid.campID < 1) return false;
    studyWar(raider);
    Legion& legion = enlist(raider, /*homeShardID=*/-1);
    fillRanks(raider, legion);
    raid.legionID = legion.legionID;
    standBefore(legion, raid.campID, world.now());
    const MoveLegionParams order{.legionID = raid.legionID, .targetShardID = raid.cityID, .asFriend = false};
    if (!turn.call(order).Success) return false;
    // The first part of a long march has happened before: nobody knew of this legion.
    constexpr auto kLongestMarch = 10min;
    Legion& marching = *findLegion(raider, raid.legionID);
    const auto earlier = std::max(DateTime::Duration{}, marching.arrivalTime - world.now() - kLongestMarch);
    marching.startTime -= earlier;
    marching.arrivalTime -= earlier;
    raid.stage = RaidStages::ComingToCity;
    raid.nextStep = marching.arrivalTime + durationOfTurn(world);
    return true;
}

/// Carries out the raid's next step. Returns whether others follow.
bool takeStep(Turn& turn, Raid& raid)
{
    World& world = turn.world;
    if (raid.stage == RaidStages::Planned) return setOut(turn, raid);
    Legion* legion = findLegion(turn.citizen, raid.legionID);
    if (!legion) return false;
    if (raid.stage == RaidStages::GoingBack) {
        lookBackOn(turn, raid, *legion);
        return false;
    }
    if (isLockedInBattle(*legion, world.now())) {
        raid.nextStep = legion->battleLockTimeout;
        return true;
    }
    if (raid.stage == RaidStages::ComingToCity && isAlive(*legion)) {
        clearWay(turn, raid);
        const Encounter encounter = fightEnemyBeforePlace(turn, *legion);
        if (encounter == Encounter::Defeat) retreatFromGuard(turn, raid, *legion);
        if (encounter == Encounter::Victory) return true;  // the same step follows at once
        if (encounter == Encounter::NoEnemy && enterSuburb(turn, raid, *legion)) {
            raid.stage = RaidStages::InSuburb;
            raid.nextStep = leaveFirstTurnToCity(world, *legion);
            return true;
        }
    }
    const bool isStillAttacking = isAttackingCity(*legion);  // the city may have beaten it
    if (raid.stage == RaidStages::InSuburb && isStillAttacking) {
        if (meetFriend(turn, raid, *legion)) return true;  // the same step follows at once
        attackForum(turn, raid, *legion);
    }
    return goBack(turn, raid, *legion);
}

// ---- When raiders come, and to whom

/// Returns the raiders who are a match for the player: the strongest of those whose rank is at most a fifth higher, or
/// only the one who wants revenge. Nobody raids members of the own alliance.
std::vector<int64_t> listOpponents(World& world, const Citizen& person)
{
    constexpr size_t kNumOpponents = 8;
    const Alliance* alliance = world.alliances.allianceOf(person.userID);
    std::vector<std::pair<int, int64_t>> opponents;  // rank and ID
    for (const int64_t userID : listSenators(world)) {
        const int rank = world.citizens.read(userID)->rank;
        const bool isAlly = alliance && world.alliances.allianceOf(userID) == alliance;
        const bool isTooStrong = rank * 5 > person.rank * 6;
        const bool canPillage = getResearchRankAtRank(Researches::CityAttack_Pillaging, rank) > 0;
        const bool isBusy = contains(world.simulatedCitizens.raids, userID, &Raid::raiderID);
        if (isAlly || isTooStrong || !canPillage || isBusy) continue;
        const bool wantsRevenge =
            contains(world.citizens.read(userID)->fulfilledWishes, revengeOn(person.userID), &FulfilledWish::name);
        if (wantsRevenge && userID == person.lastRaider) return {userID};
        opponents.emplace_back(rank, userID);
    }
    std::ranges::sort(opponents, std::greater());
    return partOfEach(opponents | std::views::take(kNumOpponents), &std::pair<int, int64_t>::second);
}

/// Returns whether the player is playing now. What an absence of the server has postponed happens before its end.
bool isPlaying(const World& world, const Citizen& person)
{
    return person.lastSeen + kInGame >= world.now() && world.clock.calendar.runsSince <= world.now();
}

}

DateTime nextRaidOn(const Citizen& citizen)
{
    return isPerson(citizen) && citizen.rank >= kProtectionEndsAtRank ? citizen.nextRaid : DateTime::maximum();
}

void planRaidOn(World& world, Citizen& person)
{
    constexpr auto kShortestPause = 6 * 24h;  // between two raids on the same player
    constexpr auto kLongestPause = 13 * 24h;
    constexpr auto kTimeToThinkAgain = 5min;
    constexpr uint32_t kOneIn = 3;  // times that raiders think of it
    std::mt19937 random = nextGenerator(world.chance);
    const DateTime now = world.now();
    const auto pause = kShortestPause + random() % ((kLongestPause - kShortestPause) / 1s) * 1s;
    const bool isFirst = person.nextRaid == DateTime();
    std::vector<int64_t> cities =
        allWhere(foundedCities(person), [&](int64_t home) { return world.map.levelOf(home) > kHomeland; });
    const auto endOfProtection = [&](int64_t home) { return protectedUntil(person, home); };
    DateTime endOfPeace = world.clock.endOf(person.returnedAt, kFairTime);
    if (!cities.empty())
        endOfPeace = std::max(endOfPeace, std::ranges::min(cities | std::views::transform(endOfProtection)));
    if (isFirst || endOfPeace > now) {
        person.nextRaid = std::max(endOfPeace, now) + pause - kShortestPause;
        return;
    }
    if (!isPlaying(world, person)) {
        person.nextRaid = DateTime::maximum();  // until World::updateLastSeen()
        return;
    }
    person.nextRaid = now + kTimeToThinkAgain;
    if (random() % kOneIn != 0) return;
    std::erase_if(cities, [&](int64_t home) { return endOfProtection(home) > now; });
    std::vector<int64_t> opponents = listOpponents(world, person);
    if (opponents.size() > 1) std::erase(opponents, person.lastRaider);  // nobody comes twice in a row
    if (cities.empty() || opponents.empty()) {
        person.nextRaid = now + 24h;
        return;
    }
    person.nextRaid = now + pause;
    person.lastRaider = opponents[random() % opponents.size()];
    world.simulatedCitizens.raids.push_back({.raiderID = person.lastRaider,
                                             .targetID = person.userID,
                                             .cityID = cities[random() % cities.size()],
                                             .nextStep = now});
}

bool areRaidersNear(World& world, const Citizen& person, int64_t cityShardID)
{
    return std::ranges::any_of(world.simulatedCitizens.raids, [&](const Raid& raid) {
        if (raid.targetID != person.userID || raid.cityID != cityShardID) return false;
        const Citizen* raider = world.citizens.read(raid.raiderID);
        const Legion* legion = raider ? findLegion(*raider, raid.legionID) : nullptr;
        if (!legion || !isAlive(*legion)) return false;
        return raid.stage == RaidStages::ComingToCity ||
               (raid.stage == RaidStages::InSuburb && isAttackingCity(*legion));
    });
}

void continueRaids(World& world, CallTable& calls)
{
    std::vector<Raid>& raids = world.simulatedCitizens.raids;
    const auto due = std::ranges::find_if(raids, [&](const Raid& raid) { return raid.nextStep <= world.now(); });
    if (due == raids.end()) return;
    Raid raid = *due;
    raids.erase(due);
    Citizen* raider = world.citizens.find(raid.raiderID);
    if (!raider) return;
    world.bringUpToDate(*raider);
    Turn turn(world, calls, *raider, /*isPeaceful=*/false);
    if (takeStep(turn, raid)) raids.push_back(raid);
    else eraseFrom(raider->legions, raid.legionID, &Legion::legionID);
}

void postponeRaids(World& world, const Absence& absence)
{
    for (Raid& raid : world.simulatedCitizens.raids) raid.nextStep = absence.postpone(raid.nextStep);
}

/// Fills half of the citizen's store, so that players find something to take. Imperial points grow as those of players.
void fillStores(Turn& turn)
{
    constexpr double kFilledPart = 0.5;
    const int64_t home = homeOf(turn.citizen);
    if (home < 1) return;
    turn.everyDays(1, "stores", [&] {
        auto store = readStore(turn.world, turn.citizen, home);
        if (!store) return false;  // the city isn't founded yet
        for (size_t i = 1; i < store->commodities.size(); ++i)
            store->commodities[i] = std::max(store->commodities[i], std::floor(store->commodityCaps[i] * kFilledPart));
        writeStore(turn.world, turn.citizen, *store);
        return true;
    });
}
