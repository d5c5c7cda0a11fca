#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/shard/Shard.h"

#include <vector>

// What hems a legion in: the reach of everything that it could fight. And where legions come into a city and leave it.

struct BlockingCircle {
    int radius = 0;
    int x = -1;
    int y = -1;
    bool friendly = false;  // a fort of the legion's own side
    bool aiTarget = false;  // a barbarian, or what belongs to them
};

/// What blocks a legion's way. `limitedZone` is the area that it may not leave; 0 = it may.
std::vector<BlockingCircle> getMovementBlockingCircles(const Shard& shard, const EPtr& moving, bool attackCityMode,
                                                       int& limitedZone);
/// What a legion would have to do with if it stood at a tile; (0, 0) = where it stands.
std::vector<BlockingCircle> getRelevantBlockingCircles(const Shard& shard, const EPtr& moving, int limitedZone,
                                                       int baseX, int baseY);

/// Barbarians in the area of a forum let no legion out.
bool canLegionExitCity(const Shard& shard, const Building& forum);

/// Outside the city, on the road that leads straight away from the forum; the arch stands a little further on.
IPoint getCityEntryExitLocation(const Building& forum, bool archLocation);
std::vector<IPoint> getCityEntryExitRoadTiles(const Building& forum);

// The game doesn't use these yet.

std::vector<BlockingCircle> getLegionExitBlockingCircles(const Shard& shard, int centreX, int centreY);
/// The forts and barracks that stand together with one.
std::vector<BlockingCircle> getFortBlockingCircles(const Shard& shard, const Building& fort);
/// Is there a way out that leads neither through a circle nor through somebody else's area?
bool spreadForLegionExit(LayerData& data, const Shard& shard, IPoint from, IPoint to,
                         const std::vector<BlockingCircle>& circles);
