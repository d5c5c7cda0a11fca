#pragma once

#include "client/city/pages/BuildingPage.h"

/// What docks, the city forum's column, the watch, barbarian huts and stone circles have to tell; nothing for others.
/// `gloryHeld` is the city's, which the empire map knows. `now` is the running game tick.
std::vector<BuildingStat> readLandmarkStats(const Building& building, const Shard& shard, const Player& player,
                                            int gloryHeld, int64_t now);

/// Those of a barbarian hut, while they live.
bool hasWarriorsOutside(const Building& hut, const Shard& shard);
