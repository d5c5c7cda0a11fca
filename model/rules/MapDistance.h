#pragma once

#include "base/DateTime.h"
#include "model/layer/IPoint.h"
#include "model/rules/ShardIdentifier.h"

#include <cmath>

/// Corrects a position that was read from a shard's ID: in the old worlds one settlement lies elsewhere on the map than
/// its ID says.
inline void mapCoordFixup(int64_t shardID, int& x, int& y)
{
    using namespace ShardIdentifier;
    constexpr int32_t kXYIDOfSettlement = makeXYID(1312, 1184);
    const bool isInOldWorld = getSystem(shardID) == SYSTEM_TYPE_LIVE && isOldWorld(getWorldID(shardID));
    const bool isMovedSettlement =
        getXYID(shardID) == kXYIDOfSettlement && getType(shardID) == ShardType::SETTLEMENT3_12;
    if (!isInOldWorld || !isMovedSettlement || makeXYID(x, y) != kXYIDOfSettlement) return;
    x = 1205;
    y = 1258;
}

/// The distance of two places on the empire map, in map units.
inline double getExactMapDistance(int64_t shard1, int64_t shard2)
{
    using namespace ShardIdentifier;
    return std::sqrt(distanceSquared({getXPos(shard1), getYPos(shard1)}, {getXPos(shard2), getYPos(shard2)}));
}

/// The distance in whole map units.
inline int getMapDistance(int64_t shard1, int64_t shard2) { return int(getExactMapDistance(shard1, shard2)); }

/// Ends a journey where the traveller is now. A start in the past keeps the position on the way back.
inline void turnAround(DateTime& start, DateTime& end, DateTime now)
{
    const auto elapsed = now - start;
    start = now - (end - now);
    end = now + elapsed;
}
