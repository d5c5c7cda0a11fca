#pragma once

#include "world/World.h"

// What a player learns: researches that run and wait, and ranks.

/// Ends what is due, tells him, and starts what waits behind it.
void finishResearches(World& world, Citizen& citizen);

/// Tells the cities what their players can do by now.
void updateSlots(World& world, const Citizen& citizen);
/// The same for one of them.
void showInCity(const World& world, Shard& city, const Citizen& citizen);
