#pragma once

#include "world/maker/Land.h"

/// A city looks the same from all four sides. What is laid out for the north side is turned about the middle of the
/// map, clockwise: 0 stays north, 1 goes east, 2 south, 3 west.
class Quarter {
public:
    explicit Quarter(int turns) : m_turns(turns) {}

    Plot operator()(Plot plot) const
    {
        for (int i = 0; i < m_turns; ++i) plot = {161 - (plot.y + plot.height - 1), plot.x, plot.height, plot.width};
        return plot;
    }

private:
    int m_turns;
};

/// A plot of a suburb (1 … 16, in Rome 1 … 8) on the map. Seen from the north side, x runs from the suburb's left edge
/// and y from the map's upper one; the road out runs along x 12, the forum stands at (11, 48). In Rome the land goes on
/// by half a suburb on either side.
Plot suburbOf(int64_t cityShardID, int place, Plot plot);

/// Where a suburb's barbarians camp; the last one is the nearest.
constexpr Plot kCampGrounds[] = {{2, 9, 5, 5}, {17, 9, 5, 5}, {16, 18, 5, 5}};
constexpr Plot kGuidesCampGround{16, 29, 5, 5};  // in its place on the newcomers' island
