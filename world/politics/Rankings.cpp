/*
 * Builds a leaderboard on request and keeps its packed text until the next update is due. Ranks
 * are read from the citizens, while beaten barbarians come from a table to which
 * addBeatenBarbarians() adds. The constructor creates that table, so a Rankings object must exist
 * before the first barbarians are counted.
 */
#include "world/politics/Rankings.h"

#include "model/politics/Ranking.h"
#include "model/rules/GameSettings.h"
#include "world/World.h"

#include <algorithm>

using enum ErrorCodes;

void addBeatenBarbarians(World& world, const Citizen& citizen, int64_t number)
{
    // A player has one row: the first call inserts it, and later ones add to its number.
    if (number > 0)
        world.database().run("INSERT INTO fallen (userID, worldID, number) VALUES (?, ?, ?)"
                             " ON CONFLICT (userID) DO UPDATE SET number = number + excluded.number",
                             citizen.userID, world.plan.worldID, number);
}

Rankings::Rankings(World& world) : m_world(world)
{
    m_world.database().run("CREATE TABLE IF NOT EXISTS fallen (userID INTEGER PRIMARY KEY, worldID INTEGER,"
                           " number INTEGER)");
}

ErrorCodes Rankings::fillIn(LeaderboardTypes type, GetLeaderboard_ReturnData& reply)
{
    if (m_world.plan.isIsland()) return ERROR_CODE__GET_LEADERBOARD__MAINLAND_ONLY;
    if (type != LeaderboardTypes::Rank && type != LeaderboardTypes::BarbsKilled)
        return ERROR_CODE__GET_LEADERBOARD__INVALID_LEADERBOARD;
    // Creates an empty board at the first request for this type.
    Board& board = m_boards[type];
    if (board.nextUpdate <= m_world.now()) {
        std::vector<RankedPlayer> ranking;
        if (type == LeaderboardTypes::Rank) {
            m_world.citizens.forEach([&](const Citizen& citizen) {
                if (citizen.rank > 0) ranking.push_back({citizen.userID, citizen.rank});
            });
        } else {
            Database::Rows rows =
                m_world.database().rows("SELECT userID, number FROM fallen WHERE worldID = ?", m_world.plan.worldID);
            while (rows.next()) ranking.push_back({rows.number(0), rows.number(1)});
        }
        // Negative values put the highest first. Values 5, 9 and 9 of players 1, 7 and 3 give the
        // order 3, 7, 1.
        std::ranges::sort(ranking, {},
                          [](const RankedPlayer& player) { return std::pair(-player.value, player.userID); });
        // An empty ranking is kept too, as an empty text, so it isn't searched again before the
        // next update.
        board = {ranking.empty() ? "" : packRanking(ranking),
                 m_world.now() + GameSettings::LEADERBOARD_FULL_DURATION_IN_MINUTES * 1min};
    }
    if (board.text.empty()) return ERROR_CODE__GET_LEADERBOARD__NO_DATA;
    reply.leaderboardType = type;
    reply.data = board.text;
    reply.expectedNextUpdate = board.nextUpdate;
    return kAccepted;
}
