#pragma once

#include "client/city/CityViewEnums.h"
#include "model/rules/Player.h"

class Building;
class Shard;

/// A countdown that a badge over a building or an army shows.
struct BuildingStateTimer {
    static constexpr double kNoBar = -1;  // for `fill`: the total duration is unknown

    sState state = sState::none;
    int64_t seconds = 0;  // remaining
    double fill = 0;      // the part that has passed, 0 to 1

    static BuildingStateTimer ofBattle(int64_t secondsLeft, int battleDurationInSeconds);
    static BuildingStateTimer of(const Building& building, const Shard& shard, PlayerID viewer, int64_t gameTick,
                                 int battleDurationInSeconds);
};

/// Returns the seconds until barbarians have destroyed the building; -1 if it isn't under attack.
int64_t GetTimeTillBuildingDemotion(const Building& building, const Shard& shard, int64_t gameTick);
