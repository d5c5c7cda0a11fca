#pragma once

#include "model/rules/ShardIdentifier.h"

#include <cmath>
#include <tuple>

/// One settlement of the worlds 2 and 3 has a position on the map that differs from its ID.
inline void mapCoordFixup(int64_t shardID, int& x, int& y)
{
    using namespace ShardIdentifier;
    if (x == 1312 && y == 1184 && getXPos(shardID) == x && getYPos(shardID) == y && getSystem(shardID) == 3 &&
        (getWorldID(shardID) | 1) == 3 && getType(shardID) == ShardType::SETTLEMENT3_12)
        std::tie(x, y) = std::pair(1205, 1258);
}

/// The distance of two places on the empire map, in map units.
inline double getExactMapDistance(int64_t shard1, int64_t shard2)
{
    const int64_t dx = ShardIdentifier::getXPos(shard1) - ShardIdentifier::getXPos(shard2);
    const int64_t dy = ShardIdentifier::getYPos(shard1) - ShardIdentifier::getYPos(shard2);
    return std::sqrt(double(dx * dx + dy * dy));
}

/// The distance in whole map units.
inline int getMapDistance(int64_t shard1, int64_t shard2) { return int(getExactMapDistance(shard1, shard2)); }
