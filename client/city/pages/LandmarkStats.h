#pragma once

#include "client/city/pages/BuildingPage.h"

/// The figures of docks, the glory column, the city watch, barbarian huts and stone circles; empty for other
/// buildings. `gloryHeld` is the city's glory according to the empire map. `now` is the current game tick.
std::vector<BuildingStat> readLandmarkStats(const Building& building, const Shard& shard, const Player& player,
                                            int gloryHeld, int64_t now);

/// Returns whether a barbarian hut's warriors are outside and alive.
bool hasWarriorsOutside(const Building& hut, const Shard& shard);
