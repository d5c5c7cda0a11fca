#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <vector>

// Everything that a legion can fight has a reach: a circle that blocks the legion's way. This file also has the places
// where legions enter and leave a city.

struct BlockingCircle {
    int radius = 0;
    int x = -1;
    int y = -1;
    bool friendly = false;  // a fort of the legion's own side
    bool aiTarget = false;  // barbarians and their buildings
};
/// Marks all tiles within the circle.
void markTiles(std::array<bool, ShardLayout::kNumTiles>& layer, const BlockingCircle& circle);

constexpr int kForumReach = 2;  // tiles from a forum's sides
/// Returns the circle around an army that its enemies can't enter; radius 0 = none.
BlockingCircle circleOf(const EPtr& army);
/// Returns the circle around a fort, barracks or a forum that enemies can't enter; radius 0 = none.
BlockingCircle circleOf(const Building& building);

/// Returns the circles that block a legion's way. `limitedZone` is set to the area that the legion can't leave,
/// or 0.
std::vector<BlockingCircle> getMovementBlockingCircles(const Shard& shard, const EPtr& moving, bool attackCityMode,
                                                       int& limitedZone);
/// Returns the circles of all enemies that a legion could fight from a tile, because one of the two is within the
/// other's reach. (0, 0) stands for the legion's present tile.
std::vector<BlockingCircle> getRelevantBlockingCircles(const Shard& shard, const EPtr& moving, int limitedZone,
                                                       IPoint base);

/// A legion can't leave while there are barbarian huts in the area of its forum.
bool canLegionExitCity(const Shard& shard, const Building& forum);

/// Returns the place outside of the city where legions enter and leave it. It lies on the road that leads straight away
/// from the forum. With `archLocation`, returns the place of the arch, two tiles further out.
IPoint getCityEntryExitLocation(const Building& forum, bool archLocation);
/// Returns four tiles of this road. The arch only stands if all of them are built.
std::vector<IPoint> getCityEntryExitRoadTiles(const Building& forum);

// Unused part of the agreed interface:

/// The barbarian huts around a tile that lie in the same area.
std::vector<BlockingCircle> getLegionExitBlockingCircles(const Shard& shard, IPoint centre);
/// The forts and barracks that belong to the same player.
std::vector<BlockingCircle> getFortBlockingCircles(const Shard& shard, const Building& fort);
/// Returns whether there is a way out that avoids all circles and other areas.
bool spreadForLegionExit(LayerData& data, const Shard& shard, IPoint from, IPoint to,
                         const std::vector<BlockingCircle>& circles);
