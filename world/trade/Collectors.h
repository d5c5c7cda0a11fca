#pragma once

#include "base/DateTime.h"

class World;
struct Citizen;

/// Until collectors or a ship unload again what had no room, or whose city couldn't be read.
constexpr auto kTimeUntilNextTry = 10min;

/// Loads or unloads the collectors, which records call explorers, that have arrived since the last call.
void moveCollectors(World& world, Citizen& citizen);
