#pragma once

#include "world/maker/Land.h"

/// Turns plots from the north side to another side of a city, as all four sides look the same. The turns are clockwise:
/// 0 is north, 1 east, 2 south, 3 west.
class Quarter {
public:
    explicit Quarter(int turns) : m_turns(turns) {}

    Plot operator()(Plot plot) const
    {
        constexpr int kLastTile = 161;  // of a map's row and column
        for (int turn = 0; turn < m_turns; ++turn)
            plot = {kLastTile - (plot.y + plot.height - 1), plot.x, plot.height, plot.width};
        return plot;
    }

private:
    int m_turns;
};

/// Returns a plot of a suburb (1 … 16, in Rome 1 … 8) on the map. Seen from the north side, x starts at the suburb's
/// left edge and y at the map's upper edge. The road out has x 12, the forum stands at (11, 48). In Rome suburbs extend
/// by half a suburb on either side.
Plot suburbOf(int64_t cityShardID, int place, Plot plot);

/// Returns the seed for the ground of a suburb. It is the same each time, and differs between neighbours.
inline uint32_t seedOfSuburb(int64_t cityShardID, int place)
{
    constexpr uint32_t kSeedsBetween = 7919;
    return uint32_t(cityShardID) + uint32_t(place) * kSeedsBetween;
}

/// The grounds of a suburb's barbarian camps. The last one is the nearest to the forum.
constexpr Plot kCampGrounds[] = {{2, 9, 5, 5}, {17, 9, 5, 5}, {16, 18, 5, 5}};
constexpr Plot kGuidesCampGround{16, 29, 5, 5};  // replaces the nearest one on the newcomers' island
