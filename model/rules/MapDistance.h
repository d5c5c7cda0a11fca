#pragma once

#include "base/DateTime.h"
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
    // Up to 65,535 each, whose square exceeds an int
    const int64_t dx = ShardIdentifier::getXPos(shard1) - ShardIdentifier::getXPos(shard2);
    const int64_t dy = ShardIdentifier::getYPos(shard1) - ShardIdentifier::getYPos(shard2);
    return std::sqrt(double(dx * dx + dy * dy));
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
