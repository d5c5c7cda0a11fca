#pragma once

#include "model/layer/IPoint.h"
#include "model/layer/LayerData.h"
#include "model/rules/CityEnums.h"

#include <vector>

/// A route over the map with a time for each step, so that figures move smoothly between the server's positions.
class MoveRoute {
public:
    MoveRoute() = default;
    /// Takes the route that the last search has left in `data`. Times are game ticks, in milliseconds.
    MoveRoute(const LayerData& data, IPoint from, int64_t start);

    struct Moment {
        float x = 0;  // in tiles
        float y = 0;
        Dircs direction = Dircs::North;
        bool isMoving = false;
    };
    Moment momentAt(int64_t tick) const;

    int64_t start() const { return m_start; }
    int64_t end() const { return m_end; }
    int steps() const { return int(m_steps.size()); }
    /// Stretches or shortens all steps, so that the whole route takes this long.
    void setDuration(int64_t milliseconds);

private:
    struct Step {
        Dircs direction;
        int64_t until;  // milliseconds from the start
    };
    IPoint m_from;
    int64_t m_start = 0;
    int64_t m_end = 0;
    std::vector<Step> m_steps;
};
