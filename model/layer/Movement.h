#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

// Ways over a city map. A search numbers the tiles from the start on; `tracebackRoute` then reads the way back from the
// target. Nothing else may search in between.

/// Goes straight for the target and feels its way around obstacles: quick, but not always the shortest way, and it
/// gives up in a maze.
bool spreadMovementDirc(LayerData& data, const Shard& shard, IPoint from, IPoint to);
/// For a legion: around the reach of its enemies, inside the area that it may not leave, or along the city's border.
bool spreadMovementLegion(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum, const EPtr& legion,
                          bool attackCityMode);

struct TracedRoute {
    int steps = 0;  // 0 = no way, -1 = too long
    IPoint start;
    int totalWalkTime = 0;  // milliseconds
};
/// The steps stand in `data.route`, from the target to the start. On foot the whole way takes full cycles.
TracedRoute tracebackRoute(LayerData& data, const Shard& shard, entityType walker, IPoint target,
                           LayerData::Layer layer = LayerData::Layer::First);

/// The nearest tile on which a legion's marker may stand; never the tile itself.
std::optional<IPoint> findClosestLegionMarkerLocation(LayerData& data, const Shard& shard, IPoint base);

// The game doesn't use these yet.

bool spreadMovement(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum);
/// Does the player own a building near a square, in the same area?
bool placeNearOwn(LayerData& data, const Shard& shard, PlayerID player, IPoint corner, int maxRange, int size);
