#pragma once

#include "base/DateTime.h"
#include "model/rules/GameSettings.h"

/// The votes for city leaders that a player gets each day, by rank.
constexpr int getCityVotesFromRank(int rank)
{
    if (rank < GameSettings::CITY_VOTE_MIN_RANK) return 0;
    if (rank < 50) return 10;
    if (rank < 100) return 12;
    return rank < 500 ? 14 : 15;
}
/// The number of votes that a player can accumulate.
constexpr int getCityVoteCap(int votesPerDay) { return 7 * votesPerDay; }
/// The time between two votes, rounded down to whole seconds.
constexpr std::chrono::seconds getCityVoteInterval(int votesPerDay) { return 24h / 1s / votesPerDay * 1s; }
