#include "client/battle/ClientBattles.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/SetIfDifferent.h"
#include "battle/BattleReplay.h"
#include "battle/Cell.h"
#include "client/AwakeClock.h"
#include "client/Client.h"
#include "client/city/CityOwnership.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/hud/BattleTimer.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/GameTick.h"
#include "loc/Refusals.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "model/actions/Warehouse.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/empire/SacredSpaces.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleReport.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/Legions.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TacticalPowers.h"
#include "model/shard/Tiles.h"
#include "net/Networking.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

// Where the player gives the order to attack, and returns to after the battle
constexpr bool kFromCity = true;
constexpr bool kFromEmpireMap = false;

/// The server's answer when no army defends the target.
constexpr ErrorCodes kNoDefenders = ERROR_CODE_PRE_BATTLE__DEBUG_CORRUPT_ARMYDATA2;

}

ClientBattles::CircleKind ClientBattles::circleKindOf(const Building& building)
{
    if (!IsStoneCircle(building.Type())) return CircleKind::None;
    return building.IsGreaterStoneCircle() ? CircleKind::Greater : CircleKind::Lesser;
}

ClientBattles::ClientBattles(Client& client) : m_client(client)
{
    map.decided = [this] { sendBattleToServer(); };
}

bool ClientBattles::PreBattle(int64_t shardID, int32_t legionID, IPoint tile, Target targetType)
{
    const Shard* shard = m_client.shards.playingShard(shardID);
    const Legion* legion = findLegion(m_client.user, legionID);
    if (!shard || !legion) return false;
    const auto marker = findMarker(*shard, *legion);
    if (!marker || canPlayerAttackLocationWithRangeCheck(*shard, *marker, tile) != kAccepted) return false;
    start(shardID, legionID, tile, targetType, kFromCity);
    return true;
}

bool ClientBattles::PreBattleCityWatch(int64_t shardID, IPoint tile, Target targetType)
{
    start(shardID, kCityWatchLegionID, tile, targetType, kFromCity);
    return true;
}

bool ClientBattles::PreBattle_Empire(int64_t shardID, int32_t legionID, int32_t targetLegionID)
{
    if (!findLegion(m_client.user, legionID)) return false;
    start(shardID, legionID, {kLegionTargetX, targetLegionID}, Target::Other, kFromEmpireMap);
    return true;
}

bool ClientBattles::PreBattle_Empire_Invasion(int64_t shardID, int32_t legionID, int32_t invasionID)
{
    if (!findLegion(m_client.user, legionID)) return false;
    start(shardID, legionID, {kInvasionTargetX, invasionID}, Target::Other, kFromEmpireMap);
    return true;
}

void ClientBattles::clear()
{
    // A late answer to an abandoned order must not start another battle. A requested result won't arrive either, so
    // update() requests it again.
    m_lifetime.end();
    m_isAskingForResult = false;
    map.setBattle(nullptr);
    m_battle.reset();
    m_mode = ClientBattleMode::None;
    m_cohortCards.clear();
    m_legion = {};
    m_setup = {};
    m_result.reset();
    m_reportedResult.reset();
    m_reportID = -1;
    m_isDefence = false;
    m_enemyType = BattleCostTypes::Unknown;
    map.mayPause = false;
    m_currentCost = m_defeatCount = 0;
    m_secondsAhead = 0;
    m_attackingEntityID = m_defendingEntityID = -1;
    m_isAskingForLock = m_isTest = false;
    m_tacticalPoints = m_tacticalPointsSpent = 0;
}

void ClientBattles::start(int64_t shardID, int32_t legionID, IPoint target, Target targetType, bool cameFromShard)
{
    // No new battle begins while the result of an earlier one is pending.
    if (isWaitingForResult()) return HandleErrorInLoadingScreen(ERROR_CODE_CLIENT_CONNECTION_FAILED);
    m_client.scenes.showLoadingScreen(true, m_lifetime.guard([=, this] {
        clear();
        m_target = {.thisShardID = shardID,
                    .legionID = legionID,
                    .targetX = target.x,
                    .targetY = target.y,
                    .targetType = toInt(targetType)};
        m_cameFromShard = cameFromShard;
        m_client.calls.send(CallKind::question(), m_target, m_lifetime,
                            [this](const PreBattle_ReturnData& reply) { preBattleCallback(reply); });
    }));
}

/// Shows why no battle begins. Writes into the city's data what the refusal tells about the target.
void ClientBattles::takeRefusal(const PreBattle_ReturnData& reply)
{
    const auto building = m_client.shards.buildingAt({m_target.targetX, m_target.targetY});
    const CircleKind attackedCircle = building ? circleKindOf(*building) : CircleKind::None;
    if (reply.ErrorCode == toInt(ERROR_CODE_PRE_BATTLE__TARGET_FORT_IS_DEAD) &&
        m_target.targetType == toInt(Target::Entity))
        writeUntilPublished(reply.updateID, [target = m_target](Shard& city) {
            auto entity = city.findEntity(city.tile(target.targetX, target.targetY).combat());
            if (entity && isLegion(*entity)) entity->set_E1_FortHealthPercent(0);
        });
    showRefusal(reply, attackedCircle);
    if (meansCircleIsTaken(ErrorCodes(reply.ErrorCode), attackedCircle) && reply.updateID > 0 &&
        m_target.targetType == toInt(Target::Building))
        silenceStoneCircle(reply.updateID, {m_target.targetX, m_target.targetY});
}

void ClientBattles::preBattleCallback(const PreBattle_ReturnData& reply)
{
    if (!reply.Success) return takeRefusal(reply);
    m_defeatCount = reply.defeatCount;
    m_checksum = reply.checksum;
    if (!prepare(reply, /*defenderCards=*/{})) return;  // the lock's answer names them
    m_mode = ClientBattleMode::AttackSetup;
    m_cohortCards = makeCohortPlacementGroups(m_legion);
    m_tacticalPoints = int(m_client.user.TacticalPoints());
    m_client.scenes.OpenBattleMap({BattleOpening::Purpose::Fight, m_legion.legionID, m_cameFromShard});
}

/// Sets up the battle that a reply describes. Returns false, after telling the player, if there is no legion or the
/// army can't be read.
bool ClientBattles::prepare(const CommonPreBattle_ReturnData& reply, std::vector<int32_t> defenderCards)
{
    ClientUserData& user = m_client.user;
    user.takeBalances(reply);
    user.takePossessions(reply);  // the legion may have had losses since the last update
    m_attackIPCost = reply.attackIPCost;
    m_enemyType = BattleCostTypes(reply.enemyType);
    m_accountCardsInPlay = user.AccountCardsActive();

    // The city watch belongs to no player, so it comes with the reply.
    std::optional<Legion> legion = reply.legion;
    if (const Legion* ownLegion = findLegion(user, reply.legionID)) legion = *ownLegion;
    battle::BattleSetup setup;
    setup.attackersResearch = vectorOf(reply.attackTroopResearch);
    setup.ftueBattle = reply.ftueBattle;
    const auto army = FromArray(elementsOf(reply.armySetupData));
    battle::BattleOrError created;
    if (!legion || !legion->formations || !army) {
        created.error = legion ? "no army that can be read" : "no legion " + std::to_string(reply.legionID);
    } else {
        setup.defenders = *army;
        setup.defenderCards = std::move(defenderCards);
        setup.formations = *legion->formations;
        setup.hasLegate = hasLegate(*legion);
        battle::applyWorldSettings(setup, user.settings());
        created = battle::setUpBattle(setup);
    }
    if (!created.battle) {
        logError("No battle: " + created.error);
        HandleErrorInLoadingScreen(ERROR_CODE_PRE_BATTLE__ARMY_ENCODE_ERROR);
        return false;
    }
    m_legion = std::move(*legion);
    m_setup = std::move(setup);
    map.setBattle(nullptr);  // the next line deletes the earlier battle
    m_battle = std::move(created.battle);
    map.setBattle(m_battle.get());
    return true;
}

bool ClientBattles::updateSetupLegion()
{
    const Legion* legion = findLegion(m_client.user, m_legion.legionID);
    if (m_mode != ClientBattleMode::AttackSetup || m_isTest) return false;
    if (!legion || !legion->formations) return false;
    if (!setIfDifferent(m_legion, *legion)) return false;
    m_cohortCards = makeCohortPlacementGroups(m_legion);
    return true;
}

void ClientBattles::DoBattle()
{
    if (m_mode != ClientBattleMode::AttackSetup || m_isAskingForLock) return;
    if (m_isTest) return beginCountdown();
    m_isAskingForLock = true;
    // From now on the server may end the battle while the machine sleeps. The time before doesn't count.
    m_lastFrame = m_client.clock.machineMilliseconds();
    m_hasSlept = false;
    recalcBattleCost();
    // Repeated like a deed: a battle that the server has begun and the player can't fight would be lost.
    m_client.calls.send(CallKind::deed(Topic::Legions), orderToLock(m_target, m_checksum), m_lifetime,
                        [this](const LockBattle_ReturnData& reply) { LockBattleCallback(reply); });
}

void ClientBattles::LockBattleCallback(const LockBattle_ReturnData& reply)
{
    m_isAskingForLock = false;
    if (!reply.Success) return showRefusal(reply);
    m_client.user.takeBalances(reply);  // the server has taken the price
    if (!prepare(reply, partOfEach(elementsOf(reply.defenderBattleCardsInPlay), toInt<Cards>))) return;
    if (reply.mapX != -1) {  // the target that the server has locked
        m_target.targetX = reply.mapX;
        m_target.targetY = reply.mapY;
    }
    m_attackerUID = reply.attackerUID;
    m_defenderUID = reply.defenderUID;
    m_defendingEntityID = reply.defenderEntityID > 0 ? reply.defenderEntityID : -1;
    m_attackingEntityID = m_legion.currentShardEntityID > 0 ? m_legion.currentShardEntityID : -1;
    m_tacticalPoints = int(m_client.user.TacticalPoints());
    // Without this confirmation the server assumes that its answer was lost, and lets the player leave barbarians
    // without paying.
    m_client.calls.send(CallKind::deed(Topic::Legions), ConfirmBattleParams{.attackerUID = m_attackerUID},
                        Lifetime::forever(), [](const auto&) {});
    beginCountdown();
}

void ClientBattles::beginCountdown()
{
    m_cohortCards = makeCohortPlacementGroups(m_legion);
    m_mode = ClientBattleMode::BattleRun;
    map.mapState = BattleMapState::Setup;
    recalcBattleCost();
}

bool ClientBattles::openTest(const ShardArmy_Army& defenders, const Legion& legion,
                             std::vector<int32_t> attackersResearch, int tacticalPoints)
{
    battle::BattleSetup setup{.defenders = defenders,
                              .formations = vectorOf(legion.formations),
                              .attackersResearch = std::move(attackersResearch),
                              .hasLegate = hasLegate(legion)};
    auto created = battle::setUpBattle(setup);
    if (!created.battle) {
        logError("No battle: " + created.error);
        return false;
    }
    clear();
    m_target = {.legionID = legion.legionID};
    m_legion = legion;
    m_setup = std::move(setup);
    m_battle = std::move(created.battle);
    map.setBattle(m_battle.get());
    m_isTest = true;
    m_tacticalPoints = tacticalPoints;
    m_mode = ClientBattleMode::AttackSetup;
    m_cohortCards = makeCohortPlacementGroups(m_legion);
    m_client.scenes.OpenBattleMap({BattleOpening::Purpose::Fight, m_legion.legionID, kFromCity});
    return true;
}

bool ClientBattles::startFromReport(const Report_Battle& report, bool cameFromShard)
{
    const auto setup = battle::setupFromReport(report, m_client.user.settings());
    auto created = setup ? battle::setUpBattle(*setup) : battle::BattleOrError();
    if (!created.battle) {
        logError("No battle of report " + std::to_string(report.reportID) + ": " + created.error);
        return false;
    }
    clear();
    m_target = {};
    m_cameFromShard = cameFromShard;
    m_legion.formations = report.attackerDefs;
    m_setup = *setup;
    m_battle = std::move(created.battle);
    map.setBattle(m_battle.get());
    map.mapState = BattleMapState::ViewingBattle;
    map.mayPause = true;
    m_mode = ClientBattleMode::BattleRunFromReport;
    m_reportID = report.reportID;
    m_isDefence = getReportSection(report.reportType) == ReportSections::Defences;

    DoBattle_ReturnData& result = m_reportedResult.emplace();
    // In a replay, attackerWins tells whether the report's owner has won, even as the defender.
    result.attackerWins = isBattleReportWin(report.reportType);
    result.prestigeReward = report.prestigeReward;
    result.coinReward = report.coinReward;
    result.gloryReward = report.gloryReward;
    result.gloryRewardHouse = report.gloryRewardHouse;
    result.imperialReward = report.imperialPointReward;
    result.pillagedCommodity = Commodities(report.commodityPillaged);
    result.pillagedAmount = report.numCommoditiesPillaged;
    result.pillagedAmountGiven = report.numCommoditiesPillagedReceived;
    result.buildingCapturedType = buildingTypes(report.buildingCapturedType);
    result.vandalisedCount = report.numBuildingsVandalised;
    result.razeSuccessful = report.cityRazed;
    if (report.cityCaptured) result.userShardEntries.emplace();  // a server's result has them only then
    result.randomRewardTypes = report.randomRewardTypes;
    result.randomRewardAmounts = report.randomRewardAmounts;
    result.randomRewardFullAmounts = report.randomRewardFullAmounts;
    m_client.scenes.OpenBattleMap({BattleOpening::Purpose::Report, -1, cameFromShard});
    return true;
}

int ClientBattles::numTacticalPoints() const
{
    return m_tacticalPoints - m_tacticalPointsSpent + (m_battle ? m_battle->bonusTacticalPoints() : 0);
}

bool ClientBattles::canPay(eTacticalPowers power) const { return getTacticalPowerCost(power) <= numTacticalPoints(); }

void ClientBattles::update(double seconds)
{
    const double remaining = seconds - m_secondsAhead;
    m_secondsAhead = 0;
    simulate(std::max(0.0, remaining));
}

void ClientBattles::simulate(double seconds)
{
    if (!m_battle) return;
    const int64_t now = m_client.clock.machineMilliseconds();
    m_hasSlept |= now - m_lastFrame >= AwakeClock::kLongestFrame / 1ms;
    m_lastFrame = now;
    map.update(seconds);
    if (map.mapState == BattleMapState::Setup && m_battle->preGameTick() < 1) ForceStartBattle();
    if (m_mode == ClientBattleMode::BattleRun) updateCohortCards();
}

void ClientBattles::update()
{
    const bool isRequestDue = m_client.clock.milliseconds() >= m_nextRequest;
    if (m_unanswered && !m_isAskingForResult && isRequestDue) sendUnanswered();
    if (m_hasSlept && isAtStake() && isRequestDue) askWhetherEnded();

    // The battle goes on while its window is hidden, except for the tutorial and reports.
    constexpr auto kHiddenAfter = 250ms;      // without a frame
    constexpr auto kLongestCatchUp = 2000ms;  // more has passed only if the machine has slept
    const auto elapsed = (m_client.clock.machineMilliseconds() - m_lastFrame) * 1ms;
    if (!isBeingFought() || map.mayPause || elapsed < kHiddenAfter) return;
    constexpr auto kStep = 100ms;  // longer steps would lose time
    for (auto remaining = std::min(elapsed, kLongestCatchUp); remaining > 0s; remaining -= kStep)
        simulate(std::min(remaining, kStep) / 1.0s);
    m_secondsAhead += elapsed / 1.0s;  // the next frame doesn't simulate this time again
}

void ClientBattles::ForceStartBattle()
{
    if (map.mapState != BattleMapState::Setup) return;
    m_battle->endCountdown();
    map.mapState = BattleMapState::ViewingBattle;
}

/// Counts the survivors of each cohort for its card.
void ClientBattles::updateCohortCards()
{
    for (CohortPlacementGroup& card : m_cohortCards)
        if (card.placed) {
            card.currentHPS = 0;
            card.troopsAlive = card.troopsAtHome = 0;
        }
    for (const BattleTroop& troop : map.attackers) {
        if (!isStanding(troop)) continue;
        auto* card = findIn(m_cohortCards, troop.cohortID, &CohortPlacementGroup::cohortID);
        if (!card) continue;
        card->currentHPS += troop.hpsBar;
        ++card->troopsAlive;
        card->troopsAtHome += troop.state == battle::eStates::retreating;
    }
}

bool ClientBattles::ValidatePlacementOrTactic(TacticalSetup& input) const
{
    using enum eTacticalPowers;
    if (!m_battle || m_battle->inFollowOnMode() || !isRunning()) return false;
    if (input.powerType == retreatFromBattle) return true;
    const bool isPower = getTacticalPowerCost(input.powerType) > 0;
    if (isPower && !isTacticalPowerResearchAvailable(m_setup.attackersResearch, input.powerType)) return false;
    if (isDeployPower(input.powerType)) return m_battle->BoundsAndLogicCheck(input.x, input.y);
    if (isPower) return battle::SBattles::BoundsCheck(input.x, input.y);

    const auto cohortID = getPlacedCohort(input.powerType);
    if (!cohortID) return false;
    const auto* card = findIn(m_cohortCards, *cohortID, &CohortPlacementGroup::cohortID);
    if (!card || card->placed) return false;
    int adjustedX = input.x;
    if (!m_battle->CanPlaceAttackerHere(card->troopType, input.x, input.y, card->troopsAlive, adjustedX)) return false;
    input.x = adjustedX;
    return true;
}

bool ClientBattles::AddPlacementOrTacticIfValid(TacticalSetup input)
{
    if (input.y == battle::kMapEdge) input.y -= battle::kInputUnits;  // a tap on the edge counts as one on the last row
    if (!canPay(input.powerType) || !ValidatePlacementOrTactic(input) || !m_battle->addClientSideEvent(input))
        return false;
    m_tacticalPointsSpent += getTacticalPowerCost(input.powerType);
    if (const auto cohortID = getPlacedCohort(input.powerType)) {
        findIn(m_cohortCards, *cohortID, &CohortPlacementGroup::cohortID)->placed = true;
        recalcBattleCost();
    }
    ForceStartBattle();
    return true;
}

/// Returns how much of a cost the player pays: nothing for the city watch and in tests, less with a card.
int ClientBattles::payable(int cost) const
{
    if (cityWatchBattle() || m_isTest) return 0;
    // While the player scouts, account cards can still end. Once the attack has begun, its price stays the same.
    const bool isScouting = m_mode == ClientBattleMode::AttackSetup;
    return reduceBattleCost(cost, isScouting ? m_client.user.AccountCardsActive() : m_accountCardsInPlay);
}

void ClientBattles::recalcBattleCost() { m_currentCost = costAfter(m_defeatCount); }

int ClientBattles::costAfter(int defeats) const
{
    std::vector<TroopTypes> placed;
    for (const CohortPlacementGroup& card : m_cohortCards)
        if (card.placed && card.cohortID != battle::kCaptain) placed.push_back(TroopTypes(card.troopType));
    return payable(GetBattleCost(m_client.user.rank, placed, m_enemyType, defeats));
}

int ClientBattles::priceOfDefeat() const
{
    int defeats = m_defeatCount + 1;
    if (m_enemyType == BattleCostTypes::BarbHut)  // not every defeat by a hut raises the price
        defeats = numCountedDefeats(m_client.user.rank, getTroopTypes(elementsOf(m_legion.formations)), m_enemyType,
                                    defeats, getPurseCap(m_client.user));
    return std::max(0, costAfter(defeats) - costAfter(m_defeatCount));
}

int ClientBattles::priceOf(const CohortPlacementGroup& card) const
{
    if (card.cohortID == battle::kCaptain) return price().min;  // the legate's card shows the basic cost of the attack
    const TroopTypes troop[] = {TroopTypes(card.troopType)};
    const int rank = m_client.user.rank;
    constexpr int kNoDefeats = 0;  // earlier defeats only raise the basic cost
    return payable(GetBattleCost(rank, troop, m_enemyType, kNoDefeats) -
                   GetBattleCost(rank, {}, m_enemyType, kNoDefeats));
}

BattlePrice ClientBattles::price() const
{
    if (!m_battle) return {};
    const int rank = m_client.user.rank;
    const std::vector<TroopTypes> troops = getTroopTypes(elementsOf(m_legion.formations));
    return {.max = payable(GetBattleCost(rank, troops, m_enemyType, m_defeatCount)),
            .min = payable(GetBattleCost(rank, {}, m_enemyType, m_defeatCount))};
}

void ClientBattles::showRefusal(const CommonPreBattle_ReturnData& reply, CircleKind attackedCircle)
{
    if (reply.mapX == kInvasionTargetX && reply.lockedEndTime != DateTime() &&
        reply.ErrorCode == toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK)) {
        m_client.empire.updateInvasionLock(reply.invasionID, reply.lockedEndTime);
    }
    HandleErrorInLoadingScreen(ErrorCodes(reply.ErrorCode), attackedCircle);
}

/// Returns whether the error means that nothing defends the attacked stone circle any more, which counts as a success.
bool ClientBattles::meansCircleIsTaken(ErrorCodes code, CircleKind attackedCircle) const
{
    return code == kNoDefenders && attackedCircle != CircleKind::None &&
           ShardIdentifier::hasEntrances(m_client.game.PlayingShardID);
}

void ClientBattles::HandleErrorInLoadingScreen(ErrorCodes code, CircleKind attackedCircle)
{
    const bool isInBattle = m_client.scenes.IsInBattleScene();
    if (!isInBattle) m_client.scenes.showLoadingScreen(false, {});
    // The end of the world is announced outside the battle, so no message is needed here.
    if (isInBattle && code == ERROR_CODE_GENERIC_WORLD_ENDED) return leave();
    const bool isSuccess = code == kNoDefenders;
    const auto leaveBattle = m_lifetime.guard([this] {
        if (!m_client.scenes.IsInBattleScene()) return;
        if (!isReplay()) leave();  // a report opened meanwhile stays open
    });
    m_client.showMessage(isSuccess ? Loc::General::key_Success() : Loc::General::key_Error(),
                         explainError(code, attackedCircle), leaveBattle);
}

std::string ClientBattles::explainError(ErrorCodes code, CircleKind attackedCircle) const
{
    if (meansCircleIsTaken(code, attackedCircle)) {
        if (!ShardIdentifier::isBarbarianStrongholdShard(m_client.game.PlayingShardID))
            return Loc::Error::key_BarbarianArmySpawningHalted();
        return attackedCircle == CircleKind::Greater ? Loc::Error::key_TimeUntilNextRaidDoubledAndBarbarianArmySpawni()
                                                     : Loc::Error::key_BarbariansInvasionSizeReduced();
    }
    if (code == kNoDefenders) return Loc::Error::key_NoDefendingArmyPresent();
    // A legion that attacks nothing for some minutes has no valid targets left in the city, but can be attacked itself.
    const Shard* city = m_client.shards.playingShard();
    if (code == ERROR_CODE_PRE_BATTLE__INVALID_TARGET && city &&
        isTimeToAttackOver(currentSetupLegion(), *city, m_client.gameTick.getCurrentGameTick()))
        return Loc::Battles::key_CityStrikesBack();
    // No battle begins in the last minute before an eviction, or before the legion has to leave a sacred space. The
    // server has the same code for a legion that was attacked a moment ago.
    const DateTime soon = m_client.serverClock.getCurrentSystemTime() + 2min;  // the clocks may differ a little
    if (code == ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE &&
        hasToLeave(m_client.user, m_target.thisShardID, soon))
        return Loc::Battles::key_TooLateForBattle();
    // The result of an earlier battle was requested, and the player has fought another one on another machine since.
    if (code == ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED && !m_client.scenes.IsInBattleScene())
        return Loc::Battles::key_AwayForTooLong();
    return explainRefusal(code);
}

void ClientBattles::writeUntilPublished(int64_t lastUpdateWithoutChange, std::function<void(Shard&)> change) const
{
    m_client.shards.writeUntilPublished(m_client.game.PlayingShardID, lastUpdateWithoutChange, std::move(change));
}

void ClientBattles::silenceStoneCircle(int64_t updateID, IPoint tile) const
{
    const int64_t shardID = m_client.game.PlayingShardID;
    writeUntilPublished(updateID, [tile](Shard& city) {
        if (const auto building = buildingOn(city, tile); building && IsStoneCircle(building->Type()))
            city.getBuildingPtr(building->buildingID)->set_B1_StoneCircleInactive(true);
    });
    const Shard* city = m_client.shards.playingShard();
    if (!city || !ShardIdentifier::isBarbarianStrongholdShard(shardID)) return;
    if (const strongholdState state = stateByCircles(*city); state != strongholdState::none)
        m_client.empire.clientSideSetDominated(shardID, state == strongholdState::pacified);
}

void ClientBattles::leave()
{
    // The order to attack isn't repeated any more: nobody would fight the battle that it begins. If the server has
    // begun it already, its lock expires by itself.
    if (m_isAskingForLock) m_lifetime.end();
    m_isAskingForLock = false;
    m_mode = ClientBattleMode::None;
    SceneUpdater& scenes = m_client.scenes;
    // A player who has lost the place in the city can't return there.
    if (m_result && m_result->kickFromShard && scenes.canOpen(SceneKind::Empire))
        return scenes.showLoadingScreen(true, [&scenes] { scenes.OpenEmpireMap(); });
    scenes.ReturnFromBattle();
}
