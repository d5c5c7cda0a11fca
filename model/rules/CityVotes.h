#pragma once

/// Votes for city leaders that a player's rank brings him in a day.
constexpr int getCityVotesFromRank(int rank)
{
    return rank < 20 ? 0 : rank < 50 ? 10 : rank < 100 ? 12 : rank < 500 ? 14 : 15;
}
/// How many he can save up.
constexpr int getCityVoteCap(int votesPerDay) { return 7 * votesPerDay; }
