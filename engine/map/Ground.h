#pragma once

#include "engine/map/MapLayer.h"

#include <cmath>

namespace engine {

// Functions for the grounds of all maps. They give irregular results that are the same at each start and on all
// machines.

/// Returns a random number from 0 to 1 for this point, independent of its neighbours.
float randomAt(int x, int y);

/// Returns a random number from 0 to 1 for this number.
inline float randomOf(int number)
{
    constexpr quint32 kSpread = 2654435761u;  // 2³² divided by the golden ratio
    // The lowest eight bits vary least, so they are left out.
    return float((quint32(number) * kSpread >> 8) & 0xffff) / 0xffff;
}

/// Returns how much of the present cycle is over, from 0 to 1.
inline double shareOfCycle(double cycles) { return cycles - std::floor(cycles); }

/// Returns a share from 0 to 1 that begins and ends slowly.
template <class Number> constexpr Number ease(Number share) { return share * share * (3 - 2 * share); }

/// Returns a smooth value between those of the four corners around a point. `valueAt(column, row)` has theirs.
template <class Number, class Value> Number smoothBetween(Number x, Number y, Value valueAt)
{
    const int column = int(std::floor(x));
    const int row = int(std::floor(y));
    const Number shareOfNext = ease(x - column);
    return std::lerp(std::lerp(valueAt(column, row), valueAt(column + 1, row), shareOfNext),
                     std::lerp(valueAt(column, row + 1), valueAt(column + 1, row + 1), shareOfNext), ease(y - row));
}

/// Returns smooth noise from 0 to 1.
inline double smoothNoise(double x, double y) { return smoothBetween(x, y, randomAt); }

/// Joins the layer's corners to a surface of triangles. Each row has `columns` corners. Squares with four transparent
/// corners are left out.
void joinSquares(MapLayer& layer, int columns);

}
