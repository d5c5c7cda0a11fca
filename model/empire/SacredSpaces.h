#pragma once

#include "model/empire/Places.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

// Barbarians guard treasures in sacred spaces. Each lane is for one legion and can only be used once. When all lanes
// have been used, the space closes until the barbarians return.

constexpr int kLanesOfASacredSpace = 16;
/// Values of `Place::lanes`; other values are the ID of the legion inside.
constexpr int32_t kFreeLane = 0;
constexpr int32_t kUsedUpLane = -1;

/// Returns the index of a free lane, or -1.
int findFreeLane(const Places& places, int64_t shardID);
int countLanesInUse(const Place& place);   // with a legion inside
int countUsedUpLanes(const Place& place);  // the legion has left

/// Returns whether one of the player's legions is in a sacred space.
bool isInSacredSpace(const Player& player);
/// Checks whether the player can enter a sacred space, which isn't possible again for some time after leaving one.
ErrorCodes checkSacredSpace(const Player& player, const Places& places, int64_t shardID, DateTime now);
DateTime nextSacredSpaceVisit(const Player& player);

/// Returns whether the player will have been evicted by then, or the legion in a sacred space led out. A battle
/// postpones this, so no new battle may begin: the player could stay for ever.
bool hasToLeave(const Player& player, int64_t shardID, DateTime soon);

/// How long a legion can stay.
std::chrono::hours timeInSacredSpace(int provinceLevel);
