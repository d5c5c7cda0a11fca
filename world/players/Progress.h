#pragma once

#include "world/World.h"

// What a player learns: researches that run and wait, and ranks.

/// Ends what is due and starts what waits behind it. `grace` = seconds by which a client's clock may be ahead.
void finishResearches(World& world, Citizen& citizen, int grace = 0);

/// Tells the cities what their players can do by now.
void updateSlots(World& world, const Citizen& citizen);
/// The same for one of them.
void showInCity(const World& world, Shard& city, const Citizen& citizen);
