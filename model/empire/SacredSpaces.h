#pragma once

#include "model/empire/Places.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

// Barbarians guard old treasure in a sacred space. Each of its lanes is for one legion, and once only: when all have
// been walked, it closes until the barbarians are back. Who comes later than his friends finds it open.

constexpr int kLanesOfASacredSpace = 16;
/// What `Place::lanes` holds besides the legion that is inside.
constexpr int32_t kFreeLane = 0, kWalkedLane = -1;

/// From 0; -1 = none is free.
int findFreeLane(const Places& places, int64_t shardID);
int countLanes(const Place& place, bool walked);  // or with a legion inside

/// Who has been in one waits before he goes into the next.
ErrorCodes checkSacredSpace(const Player& player, const Places& places, int64_t shardID, DateTime now);
DateTime nextSacredSpaceVisit(const Player& player);

/// How long a legion may stay.
int getSecondsInSacredSpace(int provinceLevel);
