#pragma once

#include "model/politics/Alliances.h"
#include "model/records/Glory.h"

#include <array>
#include <optional>

// The seven houses race for glory. Who has most at the end of a round wins it; who has won enough rounds takes the
// epoch.

/// The houses from the first to the last: by rounds won in this epoch, then by its glory. Equal ones keep their order.
std::vector<SenateGods> rankHouses(const Alliances& alliances);

/// Ends a round and tells its winner. None while nobody has any glory: then it goes on.
std::optional<GloryRoundEndInfo> endGloryRound(Alliances& alliances, int epoch, DateTime now);
/// All houses begin anew.
void beginGloryRound(Alliances& alliances, bool isNewEpoch);

bool isEpochWon(const Alliances& alliances, int gloryRounds);
/// Ends an epoch. How the houses finished, the first at the front.
std::vector<SenateGods> endEpoch(Alliances& alliances);

/// The house for whose place a player is rewarded: he has belonged to it for a week.
SenateGods rewardedHouseOf(const Alliances& alliances, int64_t userID, DateTime now);

/// What a place brings: gold, silver, bronze, and stone for all others.
constexpr std::array<const char*, 4> kEpochTiers{"gold", "silver", "bronze", "stone"};
constexpr size_t tierOfPlace(size_t place) { return place < kEpochTiers.size() ? place : kEpochTiers.size() - 1; }
