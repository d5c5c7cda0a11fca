#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <vector>

/// Returns the IDs of the barbarian huts that are at most `maxRange` steps away from a square. A new building there
/// would wake them.
std::vector<int> triggerBarbHalls2(LayerData& data, const Shard& shard, IPoint corner, int size, int maxRange);

/// Returns a free tile around the building for the legion: the one nearest to the building's corner on the legion's
/// side.
std::optional<IPoint> findPlaceAtBuilding(const Shard& shard, const EPtr& legion, const Building& target);

// Unused part of the agreed interface:

/// Returns whether `buildingToFind` is at most `maxRange` steps away from a square.
bool checkBarbHallInRange(LayerData& data, const Shard& shard, IPoint corner, int size, int maxRange,
                          const Building& buildingToFind);
