#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <vector>

/// Barbarian halls within reach of a square: those that a building there would wake up.
std::vector<int> triggerBarbHalls2(LayerData& data, const Shard& shard, int mapX, int mapY, int size, int maxRange);

/// The free tile at a building's side that is nearest to where a legion stands.
std::optional<IPoint> findPlaceAtBuilding(const Shard& shard, const EPtr& legion, const Building& target);

// The game doesn't use this yet.
bool checkBarbHallInRange(LayerData& data, const Shard& shard, int mapX, int mapY, int size, int maxRange,
                          const Building& buildingToFind);
