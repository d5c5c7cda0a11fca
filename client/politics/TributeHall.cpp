#include "client/politics/TributeHall.h"

#include "client/Act.h"
#include "client/world/ServerClock.h"
#include "model/actions/TributeHall.h"
#include "model/empire/EmpireFile.h"
#include "model/records/SessionCalls.h"
#include "model/rules/WorldSettings.h"

bool TributeHall::collect(const TributeHall_CollectCommodityParams& request, const Lifetime& owner,
                          std::function<void(const TributeHall_CollectCommodity_ReturnData&)> then)
{
    return m_client.act<CollectTribute>(
        request, m_lifetime, [this, then = owner.guard(std::move(then))](const auto& reply) {
            if (reply.Success) m_client.deeds.addToStore(reply.thisShardID, reply.commodity, reply.amount);
            then(reply);
        });
}

bool TributeHall::vote(const TributeHall_CastVoteParams& request, const Lifetime& owner,
                       std::function<void(const TributeHall_CastVote_ReturnData&)> then)
{
    return m_client.act<CastTributeVote>(
        request, m_lifetime, [this, request, then = owner.guard(std::move(then))](const auto& reply) {
            const int index = request.slot - kThirdShelf;
            const auto choice = size_t(request.commodity);  // votes are counted by commodity
            const std::vector<int32_t>& votes = m_client.things.tributeVotes[index];
            if (reply.Success && choice < votes.size()) {
                const int newCount = votes[choice] + 1;
                // The change is repeated on each of the empire's next files. A file may contain the vote already, so
                // the count isn't simply raised by one.
                m_client.things.write([=](Things& things) {
                    std::vector<int32_t>& counts = things.tributeVotes[index];
                    if (choice < counts.size()) counts[choice] = std::max(counts[choice], newCount);
                });
            }
            then(reply);
        });
}

void TributeHall::takeOver(const EmpireStatus& status)
{
    if (!m_client.user.gameSettingsData) return;
    GameSettingsDataCore& settings = *m_client.user.gameSettingsData;
    WorldSettings::setShelves(settings, status.tributeHall);
    settings.TributeHall_NextReset = status.tributeHallNextReset;
    settings.TributeHall_LastReset = status.tributeHallLastReset;
}

/// Reads when the player can next take goods from a shelf, and the player's votes for the goods of shelves 3 and 4.
template <class Reply> static TributeTurn readTurn(const Reply& reply)
{
    return TributeTurn{.nextCollectionTime = reply.TributeHall_NextCollectionTime,
                       .allocatedRow = reply.TributeHall_AllocatedRow,
                       .voteType3 = reply.TributeHall_VoteType3,
                       .voteType4 = reply.TributeHall_VoteType4};
}

void TributeHall::enter(const LoginUserAccountToken_ReturnData& reply) { m_client.user.tribute = readTurn(reply); }

void TributeHall::update()
{
    const DateTime now = m_client.serverClock.getCurrentSystemTime();
    if (m_nextQuestion == kNotPlanned) {
        constexpr auto kTimeToSpreadPlayers = 2min;  // so that not all clients ask at once
        const DateTime restocking = m_client.user.settings().TributeHall_NextReset;
        const bool isKnown = restocking != DateTime();
        if (isKnown && restocking >= now) {
            m_restocking = restocking;
            constexpr auto kGrace = 1min;  // so that the server has filled the shelves
            m_nextQuestion = restocking + kGrace + m_client.user.userID * 1s % kTimeToSpreadPlayers;
        }
        return;
    }
    if (now >= m_restocking) {  // the client works out the new turn itself until the server has answered
        m_client.user.tribute = turnAfterRestocking(m_client.things.senate, m_client.user.userID, m_restocking);
        m_restocking = kNotPlanned;
    }
    if (now < m_nextQuestion) return;
    m_nextQuestion = kNotPlanned;
    m_client.ask(CallKind::refresh(Topic::Senate), TributeHall_RefreshInfoParams{}, m_lifetime,
                 [this](const TributeHall_RefreshInfo_ReturnData& reply) {
                     if (reply.Success) m_client.user.tribute = readTurn(reply);
                     else m_nextQuestion = m_client.serverClock.getCurrentSystemTime() + 30s;
                 });
}

void TributeHall::forget()
{
    m_nextQuestion = kNotPlanned;
    m_restocking = kNotPlanned;
}
