/*
 * Keeps the player's data fresh between deeds. Answers heard in hear and city updates seen in
 * watchBarracks only raise flags; update turns these into calls, each kind held back by its own
 * timer in isDue. The replies are written into m_user, and some raise or clear a flag again, which
 * decides whether the question is repeated. forget drops pending calls and flags, so that nothing
 * carries over into another login.
 */
#include "client/world/Monitors.h"

#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/records/LegionCalls.h"
#include "model/records/SessionCalls.h"
#include "model/records/TradeCalls.h"
#include "model/shard/Shard.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"
#include "net/Networking.h"

#include <algorithm>

namespace {

constexpr int64_t betweenRefreshes = 30'000;
constexpr int64_t betweenAnswers = 60'000;
constexpr int64_t betweenPolls = 40'000;
constexpr int64_t betweenLegions = 3'000;
// The first question goes out at the next update and the others more than 30 s apart, so the
// asking lasts about ten minutes: 19 gaps of 30 s make 9.5 minutes.
constexpr int mostVavurodQuestions = 20;

// A template, because the login and the refresh of the hall answer with different records that
// name these four fields alike.
template <class Reply> TributeTurn turnOf(const Reply& reply)
{
    TributeTurn turn;
    turn.nextCollectionTime = reply.TributeHall_NextCollectionTime;
    turn.allocatedRow = reply.TributeHall_AllocatedRow;
    turn.voteType3 = reply.TributeHall_VoteType3;
    turn.voteType4 = reply.TributeHall_VoteType4;
    return turn;
}

}

// An empty `last` is due at once. A true result restarts the timer, so callers test this last,
// after all other conditions; otherwise the interval would begin without a call.
bool Monitors::isDue(std::optional<int64_t>& last, int64_t interval) const
{
    const int64_t now = m_user.context.clock.milliseconds();
    if (last && now - *last <= interval) return false;
    last = now;
    return true;
}

void Monitors::enter(const LoginUserAccountToken_ReturnData& reply) { m_user.tribute = turnOf(reply); }

void Monitors::hear(const CommonReturnData& reply)
{
    m_isAnswerLost |= isAnswerLost(reply);
    // A lost answer may hide a change of the balances, so it counts as one. The flags add up until
    // refreshBalances clears them.
    m_haveBalancesChanged |= reply.currencyChanges || m_isAnswerLost;
    m_lastAnswer = m_user.context.clock.milliseconds();
}

void Monitors::update()
{
    // Every answer tells whether letters and reports have come; who only watches his city shall hear of them, too.
    m_haveBalancesChanged |= m_user.context.clock.milliseconds() - m_lastAnswer > betweenAnswers;
    // During a long silence the line above raises the flag again at each update; the timer still
    // keeps the calls more than 30 s apart.
    if (m_haveBalancesChanged && isDue(m_lastBalances, betweenRefreshes)) refreshBalances();
    if (m_vavurodQuestions > 0 && isDue(m_lastVavurod, betweenRefreshes)) askForVavurod();
    if (m_isLegionDue && isDue(m_lastLegion, betweenLegions)) askForHomeLegion();
    refreshTributeHall();
    // The poll waits until no other call is active. Its timer isn't touched meanwhile, so it goes
    // out as soon as the line is free.
    if (m_user.game.FakeRazuzivShardID > 0 && m_user.context.calls.countActiveRPCs() == 0 &&
        isDue(m_lastPoll, betweenPolls))
        pollIsland();
}

/// What only a deed's own answer tells.
void Monitors::lookIntoBooks()
{
    Networking& calls = m_user.context.calls;
    calls.send(RefreshCityOwnershipParams{}, m_lifetime, [this](const RefreshCityOwnership_ReturnData& reply) {
        if (!reply.Success) return;
        m_user.takeOwn(reply);
        if (reply.userShardEntries) m_user.cities.importUserShardEntries(*reply.userShardEntries);
    });
    GetUserInfoDataParams himself;
    himself.targetUserID = m_user.userID;
    calls.send(himself, m_lifetime, [this](const GetUserInfoData_ReturnData& reply) {
        // An unchanged rank ends here, so displays are told only of a real change.
        if (!reply.Success || !reply.userInfo || reply.userInfo->rank == m_user.rank) return;
        m_user.rank = reply.userInfo->rank;
        m_user.hasChanged();
        m_user.context.notices.changed(Topic::Balances);
    });
}

void Monitors::refreshBalances()
{
    // Cleared before the call is sent, so that a change reported while it is under way leads to
    // another refresh.
    m_haveBalancesChanged = false;
    // Several lost answers since the last refresh cause a single look. If an answer to that look
    // is lost as well, hear raises the flag again.
    if (std::exchange(m_isAnswerLost, false)) lookIntoBooks();
    m_user.context.calls.send(GetUserCurrenciesParams{}, m_lifetime, [this](const GetUserCurrencies_ReturnData& reply) {
        if (!reply.Success) return;
        m_user.takeOver(reply);
    });
}

void Monitors::externalVevovoPurchaseTriggered()
{
    m_vavurodQuestions = mostVavurodQuestions;
    // Without the reset, a question asked less than 30 s ago would delay the first new one.
    m_lastVavurod.reset();
}

void Monitors::askForVavurod()
{
    // Counted when sent, so failed questions use up the supply, too.
    --m_vavurodQuestions;
    m_user.context.accounts.profileCall(ProfileCommands::GetVavurod, m_lifetime, [this](const AccountAnswer& answer) {
        if (!answer.success) return;
        // Compared before the new value is stored below; afterwards the two would always be equal
        // and the asking would go on to the last question.
        if (answer.vavurod >= 0 && answer.vavurod != m_user.vavurod) m_vavurodQuestions = 0;  // there it is
        m_user.setVavurod(answer.vavurod);
    });
}

// First follows the barracks remembered from an earlier update. When it is finished or gone, or
// another city is shown, all buildings are searched for the player's next unfinished one.
void Monitors::watchBarracks(const Shard& shard)
{
    if (m_barracksID > 0 && m_barracksShardID == shard.ShardID) {
        const auto barracks = shard.getBuildingPtr(m_barracksID);
        const bool stands = barracks && barracks->Type() == buildingTypes::Barracks;
        // With completion at tick 50,000, an update at 48,000 keeps waiting and one at 50,000
        // makes the legion due.
        m_isLegionDue |= stands && barracks->B5_CompletionTime() <= shard.gameTick();
        if (stands && !m_isLegionDue) return;
    }
    m_barracksID = 0;
    const auto player = PlayerID(m_user.cities.getUserShardPlayerID(shard.ShardID));
    if (toInt(player) < 1) return;
    // One that waited outside the gate has entered with its barracks from the vault.
    const auto hasEntered = [&](const Building& barracks) {
        // Only a legion that the client still believes to be in no city can have entered
        // unnoticed. Once its currentShard is above 0, this stays false and finished barracks
        // cause no more questions.
        const Legion* legion = m_user.legions.getLegion(barracks.B4_LegionID());
        for (int id = 1; legion && legion->currentShard <= 0 && id < shard.entityScanEnd(); ++id)
            if (const auto marker = shard.getEPtr(id); marker && marker->exists() &&
                                                       marker->E1_Type() == entityType::LegionMarker &&
                                                       marker->E4_LegionOrArmyID() == legion->legionID)
                return true;
        return false;
    };
    for (int id = 1; id < shard.buildingScanEnd(); ++id) {
        const auto building = shard.getBuildingPtr(id);
        if (building->Type() != buildingTypes::Barracks || building->Player() != player) continue;
        if (building->B5_CompletionTime() <= shard.gameTick()) {
            if (hasEntered(*building)) m_isLegionDue = true, m_barracksShardID = shard.ShardID;
            continue;
        }
        // The first unfinished barracks ends the search; a later one is found when this one is
        // done.
        m_barracksID = id;
        m_barracksShardID = shard.ShardID;
        return;
    }
}

void Monitors::askForHomeLegion()
{
    GetHomeShardLegionParams request;
    request.thisShardID = m_barracksShardID;
    // Cleared before sending, so that the reply can raise it again: without a legion, the question
    // is repeated after more than 3 s. A refused call isn't repeated from here.
    m_isLegionDue = false;
    m_user.context.calls.send(request, m_lifetime, [this](const GetHomeShardLegion_ReturnData& reply) {
        if (!reply.Success) return;
        if (reply.legion) m_user.takeOwn(reply);
        else m_isLegionDue = true;  // not yet mustered
    });
}

void Monitors::refreshTributeHall()
{
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    const DateTime reset = m_user.gameSettingsData ? m_user.gameSettingsData->TributeHall_NextReset : DateTime();
    if (m_tributeRefresh == DateTime()) {
        // Not everybody at once: each player has his own second within two minutes.
        constexpr int64_t firstMinute = 60, spread = 120;
        // Plans the refresh only for a known reset that is still ahead. User 1250 gets 60 + 1250 %
        // 120 = 110 seconds after it.
        if (reset >= now && reset > DateTime())
            m_tributeRefresh = reset.plusSeconds(firstMinute + m_user.userID % spread);
        return;
    }
    if (now < m_tributeRefresh) return;
    // The reset is at least a minute past by now, so the same date can't be planned again, and
    // each reset leads to one call.
    m_tributeRefresh = {};
    m_user.context.calls.send(TributeHall_RefreshInfoParams{}, m_lifetime,
                              [this](const TributeHall_RefreshInfo_ReturnData& reply) {
                                  if (reply.Success) m_user.tribute = turnOf(reply);
                              });
}

void Monitors::pollIsland()
{
    GetFeedinEmpireStateParams request;
    request.worldID2 = -1;
    m_user.context.calls.send(request, m_lifetime, [this](const GetFeedinEmpireState_ReturnData& reply) {
        if (!reply.Success) return;
        m_user.takeOwn(reply);
        if (reply.seals) m_user.names.importShardShields(*reply.seals);
    });
}

void Monitors::forget()
{
    // Ended first, so that late answers for the former login can't write into the data of the
    // next.
    m_lifetime.end();
    m_haveBalancesChanged = m_isAnswerLost = m_isLegionDue = false;
    m_lastBalances.reset();
    m_lastVavurod.reset();
    m_lastLegion.reset();
    m_lastPoll.reset();
    // m_barracksShardID can keep its value, since it is read only while a barracks is remembered
    // or a legion is due.
    m_vavurodQuestions = m_barracksID = 0;
    m_tributeRefresh = {};
}
