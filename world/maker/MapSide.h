#pragma once

#include "model/shard/ShardLayout.h"
#include "world/maker/Land.h"

/// Turns rectangles from the north side to another side of a map, as all four sides look the same. `turns` is the
/// number of clockwise quarter turns: 0 for the north side, 1 for east, 2 for south, 3 for west.
class MapSide {
public:
    explicit MapSide(int turns) : m_turns(turns) {}

    TileRect turned(TileRect rect) const
    {
        for (int turn = 0; turn < m_turns; ++turn)
            rect = {ShardLayout::kMapWidth - rect.y - rect.height, rect.x, rect.height, rect.width};
        return rect;
    }

private:
    int m_turns;
};

/// Turns a suburb's coordinates into the map's. Seen from the north side, x starts at the suburb's left edge and y at
/// the map's upper edge. The road out has x 12, the forum stands at (11, 48). Rome's suburbs are twice as wide: they
/// extend by half an ordinary suburb's width on either side.
TileRect suburbToMap(int64_t cityShardID, int plot, TileRect rect);

/// Returns the whole area of a plot, in the coordinates of suburbToMap(). In Rome an ordinary suburb's area is the
/// middle of the plot, so that x begins below 0.
TileRect wholeSuburb(int64_t cityShardID);

/// Returns the seed for the ground of a suburb. It is the same each time, and differs between neighbours.
inline uint32_t seedOfSuburb(int64_t cityShardID, int plot)
{
    constexpr uint32_t kStep = 7919;  // from one plot's seed to the next
    return uint32_t(cityShardID) + uint32_t(plot) * kStep;
}

/// The grounds of a suburb's barbarian camps, in its own coordinates. The last one is the nearest to the forum.
inline constexpr TileRect kCampGrounds[] = {{2, 9, 5, 5}, {17, 9, 5, 5}, {16, 18, 5, 5}};
constexpr TileRect kGuidesCampGround{16, 29, 5, 5};  // replaces the nearest one on the newcomers' island

/// The northern road of a barbarian stronghold, from its gate to the greater circle in the middle.
constexpr TileRect kStrongholdRoad{74, 14, 1, 60};
