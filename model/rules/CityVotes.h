#pragma once

/// The votes for city leaders that a player gets each day, by rank.
constexpr int getCityVotesFromRank(int rank)
{
    return rank < 20 ? 0 : rank < 50 ? 10 : rank < 100 ? 12 : rank < 500 ? 14 : 15;
}
/// The number of votes that a player can accumulate.
constexpr int getCityVoteCap(int votesPerDay) { return 7 * votesPerDay; }
