#pragma once

#include "model/layer/IPoint.h"

#include <cstdint>

struct DateTime;
class World;
struct Citizen;
struct Legion;

// Legions in sacred spaces, see model/empire/SacredSpaces.h.

/// The legion outside gets a free lane, and the player his time. Where it stands in it.
IPoint takeLane(World& world, Citizen& citizen, const Legion& legion);
/// The legion has left that place: nobody walks its lane again before the barbarians are back.
void leaveLane(World& world, int64_t shardID, const Legion& legion);

/// A player's time there is over.
DateTime nextSacredSpaceEnd(const Citizen& citizen);
void endSacredSpaceVisit(World& world, Citizen& citizen);
void delaySacredSpaceVisits(World& world, int64_t seconds);

/// One that had been emptied opens again, with new huts and treasure.
DateTime nextSacredSpaceOpening(const World& world);
void openSacredSpaces(World& world);
