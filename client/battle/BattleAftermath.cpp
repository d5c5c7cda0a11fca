// The end of a battle. The client sends the player's inputs to the server and repeats the call until it has the result,
// so that neither a lost connection nor the end of the program costs the player a victory.

#include "client/battle/ClientBattles.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Settings.h"
#include "client/Client.h"
#include "client/Deeds.h"
#include "client/Notices.h"
#include "client/city/CityOwnership.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/player/VaultSigns.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/texts/Battles.h"
#include "model/city/BuildingPlacement.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "net/Networking.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

// Between two attempts; each pause is twice as long as the last one.
constexpr auto kFirstPause = 2s;
constexpr int kMaxDoublings = 5;  // so no pause is much longer than a minute

constexpr int kMaxFaults = 5;  // answers without a result, after which the client gives up

/// Returns whether the server may not know yet how the battle went: the connection or the session was lost, the world
/// is offline, or the server couldn't save the result.
bool isUndecided(ErrorCodes code)
{
    return code == ERROR_CODE_CLIENT_CONNECTION_FAILED || code == ERROR_CODE_INVALID_SESSION ||
           code == ERROR_CODE_WORLD_OFFLINE || code == ERROR_CODE_NO_WORLD_DB_ACCESS;
}

/// Returns whether the server has answered without a result. Another attempt may help.
bool isFault(ErrorCodes code) { return code == ERROR_CODE_SERVER_SIDE_ERROR || code == ERROR_CODE_MISMATCHED_UNIQUES; }

}

bool ClientBattles::showsErrorsOf(std::string_view callName)
{
    return callName == Call<PreBattleParams>::kName || callName == Call<LockBattleParams>::kName ||
           callName == Call<ConfirmBattleParams>::kName || callName == Call<DoBattleParams>::kName;
}

void ClientBattles::sendBattleToServer()
{
    if (isReplay()) m_result = m_reportedResult;
    if (m_mode != ClientBattleMode::BattleRun) return;
    if (m_isTest) {
        m_result.emplace().attackerWins = map.attackerWins();
        bool isLegateAlive = false;  // not used here
        // The survivors remain in m_setup for the next test.
        m_battle->getBattleResultsData(m_setup.defenders, m_setup.formations, isLegateAlive);
        return;
    }
    m_unanswered = requestForResult();
    m_numRequests = m_numFaults = 0;
    storeUnanswered();
    sendUnanswered();
}

DoBattleParams ClientBattles::requestForResult() const
{
    return {.thisShardID = m_target.thisShardID,
            .legionID = m_target.legionID,
            .targetX = m_target.targetX,
            .targetY = m_target.targetY,
            .entityID = m_target.targetType,  // in spite of the field's name
            .tacticals = m_battle->tacticals(),
            .attackerID = m_attackerUID,
            .defendedID = m_defenderUID,
            .slowmodeCount = m_battle->slowmodeCount()};
}

/// If the player doesn't finish a battle in time, the server counts it as lost. Asks whether this has happened; the
/// rest of the battle is then simulated at once.
void ClientBattles::askWhetherEnded()
{
    constexpr auto kPause = 20s;
    m_nextRequest = m_client.clock.milliseconds() + kPause / 1ms;
    constexpr int32_t kNoLegion = 0;
    DoBattleParams request = requestForResult();
    // With the right legion, this call would end the battle. Without one, the server refuses it until the battle is
    // over.
    request.legionID = kNoLegion;
    m_client.calls.send(CallKind::question(), request, m_lifetime, [this](const DoBattle_ReturnData& reply) {
        const bool isTargetGone = reply.ErrorCode == toInt(ERROR_CODE_DO_BATTLE__NO_TARGET);
        if ((reply.Success || isTargetGone) && isBeingFought()) map.fastResolve = true;
    });
}

void ClientBattles::sendUnanswered()
{
    m_isAskingForResult = true;
    ++m_numRequests;
    m_client.calls.send(CallKind::question(), *m_unanswered, m_lifetime,
                        [this](const DoBattle_ReturnData& reply) { DoBattleCallback(reply); });
}

std::string ClientBattles::settingOfUnanswered() const { return kUnansweredBattle + m_client.user.settingsKey(); }

void ClientBattles::storeUnanswered() const
{
    if (m_unanswered) m_client.settings.write(settingOfUnanswered(), toJson(*m_unanswered));
    else m_client.settings.remove(settingOfUnanswered());
}

void ClientBattles::resume()
{
    if (m_unanswered) return;
    const auto stored = m_client.settings.read(settingOfUnanswered());
    if (!stored) return;
    DoBattleParams request;
    if (!fromJson(*stored, request)) return m_client.settings.remove(settingOfUnanswered());
    m_unanswered = std::move(request);
    m_numRequests = m_numFaults = 0;
    m_nextRequest = 0;
}

void ClientBattles::forget()
{
    m_unanswered.reset();  // the setting on disk stays, and resume() reads it
    clear();
}

void ClientBattles::DoBattleCallback(const DoBattle_ReturnData& reply)
{
    m_isAskingForResult = false;
    const auto code = ErrorCodes(reply.ErrorCode);
    if (!reply.Success && isFault(code)) ++m_numFaults;
    const bool isWorthRetrying = isUndecided(code) || (isFault(code) && m_numFaults < kMaxFaults);
    if (!reply.Success && isWorthRetrying) {
        const int numDoublings = std::min(m_numRequests - 1, kMaxDoublings);
        m_nextRequest = m_client.clock.milliseconds() + kFirstPause * (1 << numDoublings) / 1ms;
        return;
    }
    const DoBattleParams request = *m_unanswered;
    m_unanswered.reset();
    storeUnanswered();  // removes the setting
    if (!reply.Success) return HandleErrorInLoadingScreen(code);
    // Meanwhile the player may have opened a report. Its battle has a result of its own.
    if (!isReplay() && m_battle && map.gameOver() && map.attackerWins() != reply.attackerWins)
        logError("The server saw another winner in the battle against " + std::to_string(request.targetX) + "," +
                 std::to_string(request.targetY));
    takeOver(reply, request);

    // For these two kinds of targets, targetY is an ID.
    if (request.targetX == kInvasionTargetX) m_client.empire.updateInvasionLock(request.targetY, DateTime());
    if (request.targetX == kInvasionTargetX && reply.attackerWins) m_client.empire.weakenInvasion(request.targetY);
    if (request.targetX == kLegionTargetX) m_client.empire.updateLegionLock(request.targetY, DateTime());
    if (!isReplay()) m_result = reply;
    // The battlefield shows the result itself; elsewhere a message tells it.
    if (m_client.scenes.IsInBattleScene() && m_mode == ClientBattleMode::BattleRun) return;
    m_client.showMessage(
        isVictory(reply) ? Loc::Battles::key_Victory() : Loc::Battles::key_Defeat(),
        isVictory(reply) ? Loc::Battles::desc_BattleVictory() : Loc::Battles::key_TheEnemyStillStands(), {});
}

/// Applies everything that the answer says about the player and the player's cities.
void ClientBattles::takeOver(const DoBattle_ReturnData& reply, const DoBattleParams& request)
{
    ClientUserData& user = m_client.user;
    user.takePossessions(reply);
    user.legions.showStrength(request.legionID, reply.updateID);
    if (reply.targetLegion) user.legions.setOtherUserLegion(*reply.targetLegion);
    user.takeBalances(reply);
    if (!reply.quests) countBattle(user, reply);  // quests in a reply already count this battle
    if (reply.userShardEntries) {                 // the player has captured a city
        user.cities.importUserShardEntries(*reply.userShardEntries);
        showWayToVault(user, request.thisShardID);  // buildings of a lost city may be stored there
        m_client.cityOwnership.avoidNoCityCheckForAWhile();
        m_client.scenes.ForceShardToChange();
    }
    const auto goods = elementsOf(reply.randomRewardTypes);
    const auto amounts = elementsOf(reply.randomRewardAmounts);
    for (size_t i = 0; i < std::min(goods.size(), amounts.size()); ++i)
        if (goods[i] != Commodities::nothing)
            m_client.deeds.addToStore(reply.randomRewardShardID, goods[i], amounts[i], reply.updateID);
    const Legion* legion = findLegion(user, request.legionID);
    if (legion && reply.pillagedAmountGiven > 0)
        m_client.deeds.addToStore(legion->homeShard, reply.pillagedCommodity, int(reply.pillagedAmountGiven),
                                  reply.updateID);
    // After a late answer the player may be in another city.
    if (request.thisShardID == m_client.game.PlayingShardID) changeCity(reply, request);
    m_client.notices.changed(Topic::Legions);
    m_client.notices.changed(Topic::Balances);
    m_client.notices.changed(Topic::Quests);
}

void ClientBattles::changeCity(const DoBattle_ReturnData& reply, const DoBattleParams& request) const
{
    const Shard* shownCity = m_client.shards.playingShard();
    if (!shownCity) return;
    const auto defeated = shownCity->findBuilding(reply.defeatedBuildingID);
    if (defeated && IsStoneCircle(defeated->Type())) silenceStoneCircle(reply.updateID, tileOf(*defeated));

    const auto attackedBuilding = request.entityID == toInt(Target::Building)
                                      ? buildingOn(*shownCity, {request.targetX, request.targetY})
                                      : std::nullopt;
    // A surviving building can be attacked again at once.
    const int unlockedID = attackedBuilding ? attackedBuilding->buildingID : 0;
    const PlayerID player = shownCity->findPlayer(m_client.user.userID);
    const int attacker = reply.clearLocks ? m_attackingEntityID : -1;  // -1 = stays locked
    const int defender = reply.clearLocks ? m_defendingEntityID : -1;
    const auto showOutcome = [=, buildingID = reply.defeatedBuildingID,
                              entityID = reply.defeatedEntityID](Shard& city) {
        if (auto fallen = city.findEntity(entityID)) removeArmy(city, *fallen);
        if (auto ruined = city.findBuilding(buildingID); ruined && !IsStoneCircle(ruined->Type()))
            removeBuilding(city, *ruined, Remains::Ruin, player);
        if (auto released = city.findBuilding(unlockedID)) released->set_B1_BattleLockedClock(0);
        if (attacker < 0 || defender < 0) return;
        for (const int fighter : {attacker, defender})
            if (auto survivor = city.findEntity(fighter)) survivor->set_E1_BattleLockedClock(0);
    };
    writeUntilPublished(reply.updateID, showOutcome);
}
