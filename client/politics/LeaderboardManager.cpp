/*
 * Serves rankings from a store by type and asks the server only when the stored one is absent or
 * due. getLeaderboard may therefore call `show` not at all, once or twice: first with the stored
 * ranking, then with what the reply has made of it. The glory ranking bypasses both store and
 * server.
 */
#include "client/politics/LeaderboardManager.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/empire/EmpireVillages.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/politics/Ranking.h"

namespace {

constexpr auto kTimeToSpreadPlayers = 4min;  // so that not all clients ask for a new ranking at once

}

void LeaderboardManager::getLeaderboard(LeaderboardTypes type, const Lifetime& owner,
                                        std::function<void(const Leaderboard&)> show)
{
    if (type == LeaderboardTypes::Alpha_Glory) return show(alphaGloryLeaderboard());
    if (m_client.game.isOnFeedInWorld()) return;  // newcomers aren't ranked
    if (const Leaderboard* stored = findIn(m_leaderboards, type)) {
        const bool isCurrent = stored->updateDueTime > m_client.serverClock.getCurrentSystemTime();
        show(*stored);
        if (isCurrent) return;
    }
    constexpr int kWholeRanking = -1;
    // The request is tied to this object and only `show` to `owner`, so the ranking is stored even
    // if the caller has gone.
    m_client.ask(CallKind::question(), GetLeaderboardParams{.leaderboardType = type, .centrePos = kWholeRanking},
                 m_lifetime, [this, type, show = owner.guard(std::move(show))](const GetLeaderboard_ReturnData& reply) {
                     Leaderboard& board = m_leaderboards[type];
                     // After a refusal the old entries keep their past due time, so the next call
                     // asks again.
                     if (reply.Success) board = decodeLeaderboard(reply);
                     board.leaderboardType = type;
                     show(board);
                 });
}

LeaderboardManager::Leaderboard LeaderboardManager::decodeLeaderboard(const GetLeaderboard_ReturnData& reply) const
{
    Leaderboard board;
    // The remainder binds before the sum: session 1000 adds 1000 s % 240 s = 40 s to the server's
    // time.
    board.updateDueTime = reply.expectedNextUpdate + m_client.calls.sessionID * 1s % kTimeToSpreadPlayers;
    for (const auto& [userID, value] : readRanking(reply.data, m_client.user.userID))
        board.entries.push_back({.position = int32_t(board.entries.size()),
                                 .name = m_client.user.names.getUserName(userID),
                                 .userID = userID,
                                 .data = int32_t(value)});
    return board;
}

LeaderboardManager::Leaderboard LeaderboardManager::alphaGloryLeaderboard() const
{
    Leaderboard board{.leaderboardType = LeaderboardTypes::Alpha_Glory};
    // Cities keep position 0; their place follows from the order of the entries alone.
    for (const EmpireVillages::GloryEntry& city : m_client.empire.gloryLeaderBoard())
        board.entries.push_back({.name = city.name, .data = city.glory, .allianceID = city.allianceID});
    return board;
}
