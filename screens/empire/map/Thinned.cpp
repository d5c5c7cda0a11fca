/*
 * Simplifies a polyline by recursive splitting. The point farthest from the chord between two kept
 * points is kept too, and both halves are then treated alike, until no point lies farther from its
 * chord than the tolerance.
 */
#include "screens/empire/map/Thinned.h"

#include "screens/empire/map/GroundShapes.h"

#include <cmath>

namespace {

/// Adds the points between `first` and `last` that are needed. The caller adds `first` and `last`.
void keepBetween(const std::vector<QPointF>& line, size_t first, size_t last, double tolerance,
                 std::vector<QPointF>& kept)
{
    const QPointF direction = line[last] - line[first];
    const double length = lengthOf(direction);
    size_t farthest = first;
    // Starting at the tolerance drops a point that is exactly that far away.
    double largest = tolerance;
    for (size_t i = first + 1; i < last; ++i) {
        const QPointF toPoint = line[i] - line[first];
        // In a closed line the ends coincide and the chord has no direction, so the distance from
        // `first` counts.
        const double distance = length < 1e-6 ? lengthOf(toPoint) : std::abs(cross(direction, toPoint)) / length;
        if (distance > largest) {
            largest = distance;
            farthest = i;
        }
    }
    if (farthest == first) return;
    keepBetween(line, first, farthest, tolerance, kept);
    // Added between the two calls, so that `kept` stays in the order of the line.
    kept.push_back(line[farthest]);
    keepBetween(line, farthest, last, tolerance, kept);
}

}

std::vector<QPointF> thinned(const std::vector<QPointF>& line, double tolerance)
{
    if (line.size() < 3) return line;
    std::vector<QPointF> kept{line.front()};
    keepBetween(line, 0, line.size() - 1, tolerance, kept);
    kept.push_back(line.back());
    return kept;
}
