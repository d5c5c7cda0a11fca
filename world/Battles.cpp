#include "world/Battles.h"

#include "battle/Battle.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/actions/Warehouse.h"
#include "model/city/BattleLoot.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/city/Vault.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleReport.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/CityAttacks.h"
#include "model/rules/Production.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"
#include "model/shard/Tiles.h"
#include "world/Legions.h"
#include "world/Secrets.h"
#include "world/maker/CityMaker.h"

#include <algorithm>
#include <cmath>

using enum ErrorCodes;

namespace {

constexpr int64_t prestigeOfAPoint = 10'000;
constexpr int secondsUntilReturn = 300;
constexpr int ticksBeyondTheEnd = 60 * 60;  // no battle lasts longer than its time and this

/// A barbarian camp with the army that holds it.
struct Camp {
    Building building;
    CampArmy army;
};

/// Who fights and against whom; the refusal if he can't.
ErrorCodes findCamp(World& world, Citizen& citizen, int64_t shardID, int legionID, int x, int y,
                    std::optional<Camp>& camp)
{
    City* city = world.city(shardID);
    if (!city) return ERROR_CODE_GENERIC_INVALID_SHARD;
    if (legionID == kCityWatchLegionID)
        return getCityWatchLevels(city->shard).numCohorts < 1 ? ERROR_CODE_PRE_BATTLE__NO_CITY_WATCH
                                                              : ERROR_CODE_FEATURE_UNAVAILABLE;
    const Legion* legion = findLegion(citizen, legionID);
    if (!legion) return ERROR_CODE_PRE_BATTLE__NO_LEGION;
    const auto marker =
        legion->currentShard == shardID ? city->shard.getEPtr(legion->currentShardEntityID) : std::nullopt;
    if (!marker) return ERROR_CODE_PRE_BATTLE__TARGET_NOT_IN_SAME_SHARD;
    if (std::ranges::none_of(*legion->formations,
                             [](const Cohort_FormationSetup& cohort) { return cohort.currentOccupancy > 0; }))
        return ERROR_CODE_PRE_BATTLE__NO_ARMY;
    if (const ErrorCodes refusal = canPlayerAttackLocationWithRangeCheck(city->shard, *marker, x, y);
        refusal != kAccepted)
        return refusal;

    const auto building = getMapBuildingPtrXY(city->shard, x, y);
    if (!building || !isBarbBuilding(building->Type())) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    camp.emplace(Camp{*city->shard.getBuildingPtr(building->buildingID), {}});
    for (const CampArmy& known : citizen.campArmies)
        if (known.shardID == shardID && known.buildingID == building->buildingID) camp->army = known;
    if (camp->army.army.empty()) {
        const auto whole = battle::SBattleMapDefinitions::createShardArmy(building->B4_ArmyID());
        if (!whole) return ERROR_CODE_PRE_BATTLE__NO_ARMY;
        camp->army.shardID = shardID;
        camp->army.buildingID = building->buildingID;
        camp->army.army = ToArray(*whole);
    }
    return kAccepted;
}

/// Tells whether the enemy has changed since the player looked at him.
int32_t checksumOf(const Bytes& army)
{
    uint32_t sum = 17;
    for (const uint8_t byte : army) sum = sum * 31 + byte;
    return static_cast<int32_t>(sum & 0x7FFFFFFF);
}

template <class Reply> void describe(const Camp& camp, int legionID, int x, int y, Reply& reply)
{
    reply.targetShardID = camp.army.shardID;
    reply.setupID = camp.building.B4_ArmyID();
    reply.armySetupData = camp.army.army;
    reply.legionID = legionID;
    reply.mapX = x;
    reply.mapY = y;
    reply.enemyType = toInt(BattleCostTypes::BarbHut);
    reply.defeatCount = camp.army.defeatCount;
}

int costOf(const Citizen& citizen, const Legion& legion, const std::vector<TacticalSetup>& tacticals, int defeatCount)
{
    std::vector<TroopTypes> placed;
    for (const TacticalSetup& input : tacticals) {
        const int cohort = toInt(input.powerType) - toInt(eTacticalPowers::place_cohort_1);
        if (cohort >= 0 && cohort < int(legion.formations->size()))
            placed.push_back((*legion.formations)[size_t(cohort)].troopType);
    }
    return reduceBattleCost(GetBattleCost(citizen.rank, placed, BattleCostTypes::BarbHut, defeatCount),
                            citizen.accountCards);
}

std::vector<ReportTroopData> countTroops(const std::vector<battle::BattleResults>& results, bool isBefore)
{
    std::vector<ReportTroopData> troops;
    for (const battle::BattleResults& its : results) {
        ReportTroopData& entry = troops.emplace_back();
        entry.troopType = its.troopType;
        entry.count = isBefore ? its.starting : its.ending;
    }
    return troops;
}

/// Goods from the camp's stores. What finds no room at home is lost.
void rewardGoods(Citizen& citizen, Shard& shard, int level, DoBattle_ReturnData& reply)
{
    constexpr int kinds = 2;
    auto slot = shard.getUserShardResources(citizen.userID);
    if (!slot) return;
    const std::vector<int32_t> caps = getBattleLootCaps(shard, shard.findPlayer(citizen.userID), citizen.currentEpoch,
                                                        getKeptBuildings(shard, citizen));
    std::vector<Commodities> found;
    for (size_t i = 0; i < caps.size(); ++i)
        if (caps[i] > 0) found.push_back(Commodities(int(i)));
    reply.randomRewardShardID = shard.ShardID;
    reply.randomRewardTypes.emplace();
    reply.randomRewardAmounts.emplace();
    reply.randomRewardFullAmounts.emplace();
    while (!found.empty() && reply.randomRewardTypes->size() < kinds) {
        const auto chosen = found.begin() + Secrets::randomNumber() % int64_t(found.size());
        const Commodities goods = *chosen;
        found.erase(chosen);
        const int percent = std::min<int>(100, 10 + 2 * level + int(Secrets::randomNumber() % 10));
        const int full = std::max(1, caps[size_t(toInt(goods))] * percent / 100);
        const double before = slot->getCommodity(goods);
        const int stored = int(std::min(roomFor(shard, citizen, goods), double(full)));
        slot->setCommodity(goods, before + stored);
        reply.randomRewardTypes->push_back(goods);
        reply.randomRewardAmounts->push_back(stored);
        reply.randomRewardFullAmounts->push_back(full);
    }
}

/// What the player will read about it, with all that it takes to see it once more.
Report_Battle describeBattle(const battle::BattleSetup& setup, const battle::SBattles& battle)
{
    Report_Battle report;
    report.attackerDefs = setup.formations;
    report.tacticals = *setup.tacticals;
    report.armySetupData = ToArray(setup.defenders);
    report.attackTroopResearch = setup.attackersResearch;
    report.defenderCards = setup.defenderCards;
    report.slowmodeCount = setup.slowmodeCount;
    report.ftueBattle = setup.ftueBattle;
    const auto attackers = battle.getAttackerResults(), defenders = battle.getDefenderResults();
    report.startingAttackers = countTroops(attackers, true);
    report.endingAttackers = countTroops(attackers, false);
    report.startingDefenders = countTroops(defenders, true);
    report.endingDefenders = countTroops(defenders, false);
    report.attackingRace = eRace::Roman;
    report.defendingRace = defenders.empty() ? eRace::Germanic : getRace(defenders.front().troopType);
    return report;
}

/// Camps grow with the player, so that a legion which keeps up with his rank can beat them.
int strongestCamp(int playerRank) { return 2 + playerRank / 10; }

int levelOf(const Building& camp) { return toInt(camp.Type()) - toInt(buildingTypes::BarbHall1) + 1; }

void reward(Citizen& citizen, const Building& camp, DoBattle_ReturnData& reply)
{
    const CardDefinitionData* triumph =
        findCardInPlay(citizen.accountCards, CardEffectType::Battle_Rewards_Boost_Triumph_Noted);
    const double boost = triumph ? triumph->fEffectValue : 1;
    const int prestige = static_cast<int>(getBarbarianPrestigeLoot(levelOf(camp) - 1) * boost);
    const double room =
        getCoinCap(getResearchLevel(citizen.researches, Researches::Coin_Cap), citizen.accountCards) - citizen.coinBase;
    reply.prestigeReward = prestige;
    reply.coinReward = std::clamp(room, 0.0, std::floor(getBarbarianCoinsLoot(levelOf(camp) - 1) * boost));
    citizen.prestigeLevel += double(prestige) * prestigeOfAPoint;
    citizen.coinBase += reply.coinReward;
}

}

void letBarbariansReturn(World& world, Citizen& citizen)
{
    std::erase_if(citizen.beatenCamps, [&](BeatenCamp& camp) {
        if (camp.comesBack > world.now()) return false;
        City* city = world.city(camp.shardID);
        if (!city || settleBarbarians(city->shard, {camp.x, camp.y}, camp.level)) return true;
        camp.comesBack = world.now().plusSeconds(secondsUntilReturn);  // there is no room for them now
        return false;
    });
}

ErrorCodes preBattle(World& world, Citizen& citizen, const PreBattleParams& request, PreBattle_ReturnData& reply)
{
    std::optional<Camp> camp;
    const ErrorCodes refusal =
        findCamp(world, citizen, request.thisShardID, request.legionID, request.targetX, request.targetY, camp);
    if (refusal != kAccepted) return refusal;
    describe(*camp, request.legionID, request.targetX, request.targetY, reply);
    reply.checksum = checksumOf(camp->army.army);
    return kAccepted;
}

ErrorCodes lockBattle(World& world, Citizen& citizen, const LockBattleParams& request, LockBattle_ReturnData& reply)
{
    std::optional<Camp> camp;
    const ErrorCodes refusal =
        findCamp(world, citizen, request.thisShardID, request.legionID, request.targetX, request.targetY, camp);
    if (refusal != kAccepted) return refusal;
    if (checksumOf(camp->army.army) != request.checksum) return ERROR_CODE_LOCK_BATTLE__ARMY_CHANGED;
    const int price = costOf(citizen, *findLegion(citizen, request.legionID), {}, camp->army.defeatCount);
    if (citizen.coinBase < price) return ERROR_CODE_LOCK_BATTLE__NOT_ENOUGH_COIN;

    describe(*camp, request.legionID, request.targetX, request.targetY, reply);
    BattleLock& lock = citizen.battleLock.emplace();
    lock.number = reply.attackerUID = Secrets::randomNumber();
    lock.shardID = request.thisShardID;
    lock.buildingID = camp->building.buildingID;
    lock.legionID = request.legionID;
    lock.price = price;
    reply.defenderUID = lock.buildingID;
    reply.defenderBattleCardsInPlay.emplace();
    return kAccepted;
}

ErrorCodes doBattle(World& world, Citizen& citizen, const DoBattleParams& request, DoBattle_ReturnData& reply)
{
    if (citizen.foughtBattle != 0 && request.attackerID == citizen.foughtBattle &&
        fromJson(citizen.battleAnswer, reply))
        return kAccepted;
    const std::optional<BattleLock> lock = citizen.battleLock;
    if (!lock || std::tie(request.attackerID, request.thisShardID, request.defendedID, request.legionID) !=
                     std::tie(lock->number, lock->shardID, lock->buildingID, lock->legionID))
        return ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED;
    if (citizen.coinBase < lock->price) return ERROR_CODE_LOCK_BATTLE__NOT_ENOUGH_COIN;
    std::optional<Camp> camp;
    const ErrorCodes refusal =
        findCamp(world, citizen, request.thisShardID, request.legionID, request.targetX, request.targetY, camp);
    if (refusal != kAccepted) return refusal;
    if (lock->buildingID != camp->building.buildingID) return ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED;
    Legion& legion = *findLegion(citizen, request.legionID);

    battle::BattleSetup setup;
    const auto defenders = FromArray(camp->army.army);
    if (!defenders) return ERROR_CODE_PRE_BATTLE__ARMY_ENCODE_ERROR;
    setup.defenders = *defenders;
    setup.formations = *legion.formations;
    setup.attackersResearch = getAttackerResearchesFromResearchList(citizen.researches);
    setup.ftueBattle = citizen.tutorialState == TutorialStates::Fight_Battle ||
                       citizen.tutorialState == TutorialStates::Fight_Battle_Hut;
    setup.tacticals = request.tacticals.value_or(std::vector<TacticalSetup>());
    setup.slowmodeCount = request.slowmodeCount;
    setup.countdownTicks = 0;  // what was placed in it stands there from the first tick on
    battle::takeWorldSettings(setup, world.settings());
    auto [battle, fault] = battle::setUpBattle(setup);
    if (!battle) return ERROR_CODE_DO_BATTLE__MALFORMED_ATTACK;

    const int mostTicks = setup.countdownTicks + setup.battleTicks + ticksBeyondTheEnd;
    for (int tick = 0; tick < mostTicks && !battle->gameOver(); ++tick) battle->update();
    reply.attackerWins = battle->gameOver() == 1;

    // Placements and fallen defenders earned him some more points, which end with the battle.
    int tacticalPoints = -battle->bonusTacticalPoints();
    for (const TacticalSetup& input : *setup.tacticals) tacticalPoints += getTacticalPowerCost(input.powerType);
    if (tacticalPoints > citizen.tacticalPoints()) return ERROR_CODE_DO_BATTLE__NOT_ENOUGH_TACTICAL_POINTS;

    Report_Battle report = describeBattle(setup, *battle);
    report.reportType = reply.attackerWins ? ReportTypes::Battle_Win_Attack_Vs_BarbarianHut
                                           : ReportTypes::Battle_Lose_Attack_Vs_BarbarianHut;
    report.shardID = request.thisShardID;
    report.mapX = request.targetX;
    report.mapY = request.targetY;
    report.barbLevel = levelOf(camp->building);
    report.DenariiBattleCost = costOf(citizen, legion, *setup.tacticals, camp->army.defeatCount);

    reply.attackerCardsInPlay = getAttackerCardsFromCardsList(citizen.accountCards);
    for (const Cards card : *reply.attackerCardsInPlay) report.attackerCards.push_back(toInt(card));

    citizen.foughtBattle = lock->number;
    citizen.battleLock.reset();
    citizen.coinBase = std::max(0.0, citizen.coinBase - report.DenariiBattleCost);
    citizen.spendTacticalPoints(std::max(0, tacticalPoints));
    ShardArmy_Army survivors = setup.defenders;
    bool isCaptainAlive = true;
    battle->getBattleResultsData(survivors, *legion.formations, isCaptainAlive);
    legion.healthPercent = getHealthPercent(legion);
    updateMarker(world, citizen, legion.legionID);

    std::erase_if(citizen.campArmies, [&](const CampArmy& its) {
        return its.shardID == camp->army.shardID && its.buildingID == camp->army.buildingID;
    });
    if (reply.attackerWins) {
        reward(citizen, camp->building, reply);
        reply.defeatedBuildingID = camp->building.buildingID;
        reply.barbHutStatTrackingItem = levelOf(camp->building);
        Shard& shard = world.city(request.thisShardID)->shard;
        rewardGoods(citizen, shard, levelOf(camp->building), reply);
        const Building hut = camp->building;
        if (shard.getOwnerDataXY(hut.X(), hut.Y()) == shard.findPlayer(citizen.userID)) {
            BeatenCamp& beaten = citizen.beatenCamps.emplace_back();
            beaten.shardID = shard.ShardID;
            beaten.x = hut.X();
            beaten.y = hut.Y();
            beaten.level = std::min(levelOf(hut) + 1, strongestCamp(citizen.rank));
            beaten.comesBack = world.now().plusSeconds(secondsUntilReturn);
        }
        deleteBuildingLogic(shard, hut.X(), hut.Y(), getBuildingSize(hut.Type()), hut.Type(), true,
                            shard.findPlayer(citizen.userID));
        camp->building.Clear();
        ShardVariables variables = shard.variables();
        variables.set_VAR2_NumDestroyedBarbHuts(int16_t(variables.VAR2_NumDestroyedBarbHuts() + 1));
    } else {
        camp->army.army = ToArray(survivors);
        ++camp->army.defeatCount;
        citizen.campArmies.push_back(camp->army);
    }
    report.prestigeReward = reply.prestigeReward;
    report.coinReward = reply.coinReward;
    report.randomRewardTypes = reply.randomRewardTypes;
    report.randomRewardAmounts = reply.randomRewardAmounts;
    report.randomRewardFullAmounts = reply.randomRewardFullAmounts;
    world.reports.write(citizen, ReportsCommonFunctions::EncodeBattleData(report), world.now());
    reply.legions = citizen.legions;
    reply.tacticals = setup.tacticals;
    reply.setupID = setup.defenders.armyMapID;
    reply.updateID = world.updateID();
    citizen.battleAnswer = toJson(reply);
    return kAccepted;
}
