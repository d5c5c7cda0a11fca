#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

// Routes over a city map. A search numbers the tiles from the start; `tracebackRoute` then follows the numbers back
// from the target, before any other search begins.

/// Heads straight for the target and goes around obstacles. It is fast, but doesn't always find the shortest way and
/// gives up in a maze.
bool spreadMovementDirc(LayerData& data, const Shard& shard, IPoint from, IPoint to);
constexpr int kAnyDistance = LayerData::MAXROUTESIZE - 1;  // in steps: longer routes can't be traced back

/// Finds a way for a legion, of at most `maximum` steps, that avoids the reach of its enemies. It stays inside of the
/// area that the legion can't leave, or uses the strip along the city's border. `attackCityMode`: the legion is
/// attacking another player's city.
bool spreadMovementLegion(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum, const EPtr& legion,
                          bool attackCityMode);

struct TracedRoute {
    int steps = 0;  // 0 = no way, -1 = too long
    IPoint start;
    int totalWalkTime = 0;  // milliseconds
};
/// Writes the steps to `data.route`, from the target to the start. Carts and ships only use the four main directions.
/// All others arrive at the end of a cycle: their steps take longer if necessary, which `totalWalkTime` doesn't
/// include.
TracedRoute tracebackRoute(LayerData& data, const Shard& shard, entityType walker, IPoint target,
                           LayerData::Layer layer = LayerData::Layer::First);

/// Returns the tiles of `data.route`, from the target to the start.
std::vector<IPoint> tilesOfRoute(const LayerData& data, IPoint target);

/// Returns the nearest other tile on which a legion's marker can stand.
std::optional<IPoint> findClosestLegionMarkerLocation(LayerData& data, const Shard& shard, IPoint base);

// Unused part of the agreed interface:

bool spreadMovement(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum);
/// Returns whether the player owns a building near a square, in the same area.
bool placeNearOwn(LayerData& data, const Shard& shard, PlayerID player, IPoint corner, int maxRange, int size);
