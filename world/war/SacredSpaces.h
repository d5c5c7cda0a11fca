#pragma once

#include "model/layer/IPoint.h"

#include <cstdint>

class World;
struct Absence;
struct Citizen;
struct DateTime;
struct Legion;

// Legions in sacred spaces, see model/empire/SacredSpaces.h.

/// Assigns a free lane to a legion before a sacred space, and limits the time of the visit. The caller has checked that
/// a lane is free. Returns the tile where the legion enters.
IPoint takeLane(World& world, Citizen& citizen, const Legion& legion);
/// Frees the legion from its lane, which stays closed until the barbarians return.
void leaveLane(World& world, int64_t shardID, const Legion& legion);

/// When the player's time in a sacred space ends.
DateTime nextSacredSpaceEnd(const Citizen& citizen);
void endSacredSpaceVisit(World& world, Citizen& citizen);
void postponeSacredSpaceVisits(World& world, const Absence& absence);

/// When the next emptied space opens again, with new huts and treasures.
DateTime nextSacredSpaceOpening(const World& world);
void openSacredSpaces(World& world);
