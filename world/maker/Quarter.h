#pragma once

#include "world/maker/Land.h"

/// A city looks the same from all four sides. What is laid out for the north side is turned about the middle of the map,
/// clockwise: 0 stays north, 1 goes east, 2 south, 3 west.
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
