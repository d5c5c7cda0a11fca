#pragma once

#include "model/politics/Alliances.h"
#include "model/records/Glory.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <optional>
#include <utility>

// The seven houses compete for glory. The house with the most glory wins a round, and enough won rounds win the epoch.

/// What decides a round: a house's glory, then its glory of the whole epoch. Of equal houses the first one wins.
inline std::pair<int32_t, int32_t> standingInRound(const House& house) { return {house.Points, house.EpochPoints}; }
/// Returns the house that leads in the current round, also if no house has glory yet; nullptr if there are no houses.
auto* leadingHouse(auto& alliances)
{
    const auto leader = std::ranges::max_element(alliances.houses, {}, standingInRound);
    return leader == alliances.houses.end() ? nullptr : &*leader;
}

/// Returns the houses from first to last: by rounds won in this epoch, then by glory in it. Ties keep the order of the
/// houses.
std::vector<SenateGods> rankHouses(const Alliances& alliances);

/// Ends a round and returns its result. Returns nothing if no house has glory; the round continues then.
std::optional<GloryRoundEndInfo> endGloryRound(Alliances& alliances, int epoch, DateTime now);
/// Resets the scores of all houses.
void beginGloryRound(Alliances& alliances, bool isNewEpoch);

/// Returns whether a house has won `roundsToWin` rounds.
bool isEpochWon(const Alliances& alliances, int roundsToWin);
/// Ends an epoch and returns the houses from first to last.
std::vector<SenateGods> endEpoch(Alliances& alliances);

constexpr auto kMinMembership = 7 * 24h;  // in a house, for its reward; texts say "a week"
/// Returns the house whose place determines the player's reward; `none` if the player has belonged to it for less than
/// a week.
SenateGods rewardedHouseOf(const Alliances& alliances, int64_t userID, DateTime now);
SenateGods rewardedHouseOf(const Alliance& alliance, const AllianceMember& member, DateTime now);

/// The reward for each place, from place 0 for the first; all places after the third get the last one.
inline constexpr std::array<const char*, 4> kEpochTiers{"gold", "silver", "bronze", "stone"};
constexpr size_t tierOfPlace(size_t place) { return std::min(place, kEpochTiers.size() - 1); }
/// Returns the member of this tier, from 0 for gold, in a record that has one for each.
template <class Record> auto& memberOfTier(Record& record, size_t tier)
{
    return *std::array{&record.gold, &record.silver, &record.bronze, &record.stone}[tier];
}
