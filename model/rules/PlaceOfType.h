#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/ShardIdentifier.h"

/// Returns the ID of a place of this type, on whose position its ground depends. At the default one stands the first
/// city of a world without a map.
inline int64_t placeOfType(ShardType type, IPoint position = {1000, 1300}, int worldID = 1)
{
    using namespace ShardIdentifier;
    const bool isIsland = type == ShardType::PLAYER_LEVEL_0_FEEDIN;
    return createIdentifier(worldID, position.x, position.y, type,
                            isIsland ? SYSTEM_TYPE_FEEDIN_LIVE : SYSTEM_TYPE_LIVE);
}
