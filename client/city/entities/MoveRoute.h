#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/rules/CityEnums.h"

#include <vector>

/// A way over the map with its timetable, so that what the server moves in whole steps is seen walking.
class MoveRoute {
public:
    MoveRoute() = default;
    /// From what the last search of `data` left behind. Times are game ticks, in milliseconds.
    MoveRoute(const LayerData& data, IPoint from, int64_t start);

    struct Moment {
        float x = 0, y = 0;  // in tiles
        Dircs direction = Dircs::North;
        bool isMoving = false;
    };
    Moment at(int64_t tick) const;

    int64_t start() const { return m_start; }
    int64_t end() const { return m_end; }
    int steps() const { return int(m_steps.size()); }
    /// The same way in another time, as long as it takes more than none.
    void take(int64_t milliseconds);

private:
    struct Step {
        Dircs direction;
        int64_t until;  // since the start
    };
    IPoint m_from;
    int64_t m_start = 0, m_end = 0;
    std::vector<Step> m_steps;
};
