#pragma once

#include "battle/Battle.h"
#include "battle/Cell.h"

#include <algorithm>
#include <span>

namespace battle {

// North, east, south and west, then the diagonals
inline constexpr Cell kSteps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
inline constexpr std::span<const Cell> kStraightSteps = std::span(kSteps).first(4);

/// Returns the cell that contains a point.
constexpr Cell cellOf(float x, float y) { return {int(x), int(y)}; }

/// Returns the larger of the two distances along the axes.
constexpr float getLongestDistance(float x1, float y1, float x2, float y2)
{
    const float dx = x1 > x2 ? x1 - x2 : x2 - x1;
    const float dy = y1 > y2 ? y1 - y2 : y2 - y1;
    return std::max(dx, dy);
}

constexpr float getDistanceSquared(float x1, float y1, float x2, float y2)
{
    return (x1 - x2) * (x1 - x2) + (y1 - y2) * (y1 - y2);
}
/// `multiplier` increases the apparent distance of less preferred targets.
constexpr int getDistanceSquared(Cell from, Cell to, int multiplier = 1)
{
    return distanceSquared(from, to) * multiplier * multiplier;
}

/// Returns the direction of (dx, dy) in degrees: 0 points to row 0, 90 to the last column.
float getAngleToPoint(float dx, float dy);
/// Returns the direction of length 1 for an angle in degrees.
FPoint getPointfromAngle(float angle);
/// Returns `facing` turned by up to `rotationAngle` degrees towards `desiredFacing`, in the shorter direction. Half a
/// turn goes anticlockwise.
float rotateToNewfacing(float facing, float desiredFacing, int rotationAngle);

/// Returns `value` as a percentage of `max`, or 0 if `max` is 0.
constexpr float getPercent(float value, float max) { return max == 0 ? 0 : value * 100 / max; }

}
