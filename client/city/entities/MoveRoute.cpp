#include "client/city/entities/MoveRoute.h"

#include "model/layer/Directions.h"

#include <ranges>

MoveRoute::MoveRoute(const LayerData& data, IPoint from, int64_t start) : m_from(from), m_start(start), m_end(start)
{
    m_steps.reserve(data.route.size());
    // The search has stored them from the target backwards.
    for (const LayerData::RouteStep& step : data.route | std::views::reverse) {
        m_end += step.time;
        m_steps.push_back({Dircs(reverseDirections[size_t(step.direction)]), m_end - start});
    }
}

void MoveRoute::take(int64_t milliseconds)
{
    if (m_end == m_start || milliseconds <= 0) return;
    for (Step& step : m_steps) step.until = step.until * milliseconds / (m_end - m_start);
    m_end = m_start + milliseconds;
}

MoveRoute::Moment MoveRoute::at(int64_t tick) const
{
    IPoint tile = m_from;
    const int64_t passed = tick - m_start;
    int64_t since = 0;
    Dircs last = Dircs::North;
    for (const Step& step : m_steps) {
        const IPoint way = stepOf(step.direction);
        if (passed <= step.until) {
            const float part = passed <= since ? 0 : float(passed - since) / float(step.until - since);
            return {float(tile.x) + float(way.x) * part, float(tile.y) + float(way.y) * part, step.direction,
                    passed > 0};
        }
        tile = tile + way;
        since = step.until;
        last = step.direction;
    }
    return {float(tile.x), float(tile.y), last, false};
}
