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

/// A plot of a suburb (1 … 16) on the map. Seen from the north side, x runs from the suburb's left edge and y from the
/// map's upper one; the road out runs along x 12, the forum stands at (11, 48).
Plot suburbOf(int place, Plot plot);
