#pragma once

#include "client/city/CityViewEnums.h"
#include "model/rules/Player.h"

class Building;
class Shard;

/// What happens to a building against the clock; a badge over it tells.
struct BuildingStateTimer {
    sState state = sState::none;
    int64_t seconds = 0;  // that are left
    double fill = 0;      // the part that is over, 0 to 1

    static BuildingStateTimer of(const Building& building, const Shard& shard, PlayerID viewer, int64_t gameTick,
                                 int battleDurationInSeconds);
};
