#pragma once

#include "model/rules/ShardIdentifier.h"

#include <cmath>

/// How far apart two cities lie on the empire map, in whole map units.
inline int getMapDistance(int64_t shard1, int64_t shard2)
{
    const int64_t dx = ShardIdentifier::getXPos(shard1) - ShardIdentifier::getXPos(shard2);
    const int64_t dy = ShardIdentifier::getYPos(shard1) - ShardIdentifier::getYPos(shard2);
    return int(std::sqrt(double(dx * dx + dy * dy)));
}
