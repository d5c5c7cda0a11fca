#include "world/Battles.h"

#include "battle/Battle.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/Cards.h"
#include "model/rules/CityAttacks.h"
#include "model/rules/Quests.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"
#include "world/Legions.h"
#include "world/Rankings.h"
#include "world/Secrets.h"
#include "world/battles/Defender.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int ticksBeyondTheEnd = 60 * 60;  // no battle lasts longer than its time and this

/// All whom somebody may attack; a new kind needs its line here.
constexpr FindDefender kinds[] = {findBarbarianCamp, findGuidesBand};

/// Who fights and against whom; the refusal if he can't.
ErrorCodes findDefender(const Attack& attack, std::unique_ptr<Defender>& defender)
{
    City* city = attack.world.city(attack.shardID);
    if (!city) return ERROR_CODE_GENERIC_INVALID_SHARD;
    if (attack.legionID == kCityWatchLegionID)
        return getCityWatchLevels(city->shard).numCohorts < 1 ? ERROR_CODE_PRE_BATTLE__NO_CITY_WATCH
                                                              : ERROR_CODE_FEATURE_UNAVAILABLE;
    const Legion* legion = findLegion(attack.attacker, attack.legionID);
    if (!legion) return ERROR_CODE_PRE_BATTLE__NO_LEGION;
    const auto marker =
        legion->currentShard == attack.shardID ? city->shard.getEPtr(legion->currentShardEntityID) : std::nullopt;
    if (!marker) return ERROR_CODE_PRE_BATTLE__TARGET_NOT_IN_SAME_SHARD;
    if (std::ranges::none_of(*legion->formations,
                             [](const Cohort_FormationSetup& cohort) { return cohort.currentOccupancy > 0; }))
        return ERROR_CODE_PRE_BATTLE__NO_ARMY;
    if (const ErrorCodes refusal = canPlayerAttackLocationWithRangeCheck(city->shard, *marker, attack.x, attack.y);
        refusal != kAccepted)
        return refusal;
    ErrorCodes refusal = ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    for (const FindDefender find : kinds)
        if (refusal == ERROR_CODE_PRE_BATTLE__INVALID_TARGET) refusal = find(attack, defender);
    return refusal;
}

/// Tells whether the enemy has changed since the player looked at him.
int32_t checksumOf(const Bytes& army)
{
    uint32_t sum = 17;
    for (const uint8_t byte : army) sum = sum * 31 + byte;
    return static_cast<int32_t>(sum & 0x7FFFFFFF);
}

template <class Reply> void describe(const Attack& attack, const Defender& defender, Reply& reply)
{
    reply.targetShardID = attack.shardID;
    reply.setupID = defender.setupID;
    reply.armySetupData = defender.army;
    reply.legionID = attack.legionID;
    reply.mapX = attack.x;
    reply.mapY = attack.y;
    reply.enemyType = toInt(defender.type);
    reply.defeatCount = defender.defeatCount;
}

int costOf(const Citizen& citizen, const Legion& legion, const std::vector<TacticalSetup>& tacticals,
           const Defender& defender)
{
    std::vector<TroopTypes> placed;
    for (const TacticalSetup& input : tacticals) {
        const int cohort = toInt(input.powerType) - toInt(eTacticalPowers::place_cohort_1);
        if (cohort >= 0 && cohort < int(legion.formations->size()))
            placed.push_back((*legion.formations)[size_t(cohort)].troopType);
    }
    return reduceBattleCost(GetBattleCost(citizen.rank, placed, defender.type, defender.defeatCount),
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

}

ErrorCodes preBattle(World& world, Citizen& citizen, const PreBattleParams& request, PreBattle_ReturnData& reply)
{
    const Attack attack{world, citizen, request.thisShardID, request.legionID, request.targetX, request.targetY};
    std::unique_ptr<Defender> defender;
    if (const ErrorCodes refusal = findDefender(attack, defender); refusal != kAccepted) return refusal;
    describe(attack, *defender, reply);
    reply.checksum = checksumOf(defender->army);
    return kAccepted;
}

ErrorCodes lockBattle(World& world, Citizen& citizen, const LockBattleParams& request, LockBattle_ReturnData& reply)
{
    const Attack attack{world, citizen, request.thisShardID, request.legionID, request.targetX, request.targetY};
    std::unique_ptr<Defender> defender;
    if (const ErrorCodes refusal = findDefender(attack, defender); refusal != kAccepted) return refusal;
    if (checksumOf(defender->army) != request.checksum) return ERROR_CODE_LOCK_BATTLE__ARMY_CHANGED;
    const int price = costOf(citizen, *findLegion(citizen, request.legionID), {}, *defender);
    if (citizen.coinBase < price) return ERROR_CODE_LOCK_BATTLE__NOT_ENOUGH_COIN;

    describe(attack, *defender, reply);
    BattleLock& lock = citizen.battleLock.emplace();
    lock.number = reply.attackerUID = Secrets::randomNumber();
    lock.shardID = request.thisShardID;
    lock.defenderID = defender->id;
    lock.legionID = request.legionID;
    lock.price = price;
    reply.defenderUID = lock.defenderID;
    reply.defenderBattleCardsInPlay.emplace();
    return kAccepted;
}

static int64_t countFallen(const ShardArmy_Army& army)
{
    int64_t fallen = 0;
    if (army.cohorts)
        for (const ShardArmy_Cohorts& cohort : *army.cohorts)
            if (cohort.damage) fallen += std::ranges::count(*cohort.damage, uint8_t{100});
    return fallen;
}

ErrorCodes doBattle(World& world, Citizen& citizen, const DoBattleParams& request, DoBattle_ReturnData& reply)
{
    if (citizen.foughtBattle != 0 && request.attackerID == citizen.foughtBattle &&
        fromJson(citizen.battleAnswer, reply))
        return kAccepted;
    const std::optional<BattleLock> lock = citizen.battleLock;
    if (!lock || std::tie(request.attackerID, request.thisShardID, request.defendedID, request.legionID) !=
                     std::tie(lock->number, lock->shardID, lock->defenderID, lock->legionID))
        return ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED;
    if (citizen.coinBase < lock->price) return ERROR_CODE_LOCK_BATTLE__NOT_ENOUGH_COIN;
    const Attack attack{world, citizen, request.thisShardID, request.legionID, request.targetX, request.targetY};
    std::unique_ptr<Defender> defender;
    if (const ErrorCodes refusal = findDefender(attack, defender); refusal != kAccepted) return refusal;
    if (lock->defenderID != defender->id) return ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED;
    Legion& legion = *findLegion(citizen, request.legionID);

    battle::BattleSetup setup;
    const auto defenders = FromArray(defender->army);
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
    report.shardID = request.thisShardID;
    report.mapX = request.targetX;
    report.mapY = request.targetY;
    report.DenariiBattleCost = costOf(citizen, legion, *setup.tacticals, *defender);

    reply.attackerCardsInPlay = getAttackerCardsFromCardsList(citizen.accountCards);
    for (const Cards card : *reply.attackerCardsInPlay) report.attackerCards.push_back(toInt(card));

    citizen.foughtBattle = lock->number;
    citizen.battleLock.reset();
    citizen.coinBase = std::max(0.0, citizen.coinBase - report.DenariiBattleCost);
    citizen.spendTacticalPoints(std::max(0, tacticalPoints));
    ShardArmy_Army survivors = setup.defenders;
    bool isCaptainAlive = true;
    battle->getBattleResultsData(survivors, *legion.formations, isCaptainAlive);
    noteFallen(world, citizen, countFallen(survivors) - countFallen(setup.defenders));
    legion.healthPercent = getHealthPercent(legion);
    updateMarker(world, citizen, legion.legionID);

    defender->end(attack, survivors, report, reply);
    report.prestigeReward = reply.prestigeReward;
    report.coinReward = reply.coinReward;
    report.randomRewardTypes = reply.randomRewardTypes;
    report.randomRewardAmounts = reply.randomRewardAmounts;
    report.randomRewardFullAmounts = reply.randomRewardFullAmounts;
    world.reports.write(citizen, ReportsCommonFunctions::EncodeBattleData(report), world.now());
    reply.legions = citizen.legions;
    reply.tacticals = setup.tacticals;
    countBattle(citizen, reply);
    reply.setupID = setup.defenders.armyMapID;
    reply.updateID = world.updateID();
    citizen.battleAnswer = toJson(reply);
    return kAccepted;
}
