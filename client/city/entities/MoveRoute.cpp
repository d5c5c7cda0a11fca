/*
 * Copies the steps of a finished search into a timetable and interpolates a figure's place from
 * it. Each step keeps its end time relative to the start, so the times grow along the route and
 * the first step not yet over is the current one.
 */
#include "client/city/entities/MoveRoute.h"

#include "base/Share.h"
#include "model/layer/Directions.h"

#include <ranges>

MoveRoute::MoveRoute(const LayerData& data, IPoint from, int64_t start) : m_from(from), m_start(start), m_end(start)
{
    m_steps.reserve(data.route.size());
    // The search stores the steps from the target back to the start, each with the direction towards the start.
    for (const LayerData::RouteStep& step : data.route | std::views::reverse) {
        m_end += step.time;
        m_steps.push_back({Dircs(reverseDirections[step.direction]), m_end - start});
    }
}

void MoveRoute::setDuration(int64_t milliseconds)
{
    if (m_end == m_start || milliseconds < 1) return;
    // m_end must still hold the old length here: ends of 200 and 500 ms stretched to 1000 ms
    // become 400 and 1000.
    for (Step& step : m_steps) step.until = step.until * milliseconds / (m_end - m_start);
    m_end = m_start + milliseconds;
}

MoveRoute::Moment MoveRoute::momentAt(int64_t tick) const
{
    IPoint tile = m_from;
    const int64_t passed = tick - m_start;
    int64_t stepStart = 0;
    Dircs last = Dircs::North;
    for (const Step& step : m_steps) {
        const IPoint move = stepOf(step.direction);
        if (passed <= step.until) {
            const auto fraction = float(shareOf(passed - stepStart, step.until - stepStart));
            return {float(tile.x) + float(move.x) * fraction, float(tile.y) + float(move.y) * fraction, step.direction,
                    passed > 0};
        }
        tile = tile + move;
        stepStart = step.until;
        last = step.direction;
    }
    // Past the last step, or without any, the figure stands still on the final tile.
    return {float(tile.x), float(tile.y), last, false};
}
