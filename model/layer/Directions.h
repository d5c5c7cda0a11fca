#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/CityEnums.h"
#include "model/shard/ShardLayout.h"

#include <algorithm>
#include <array>
#include <vector>

// Steps and distances on the 162 × 162 tiles of a city. North is y - 1. Tables are indexed by `Dircs`, 0 … 7: the four
// main directions first, then the diagonals. Spreads and routes depend on that order.

constexpr IPoint kMiddleOfMap{81, 81};

inline constexpr std::array<int, 8> dircXAdjusts = {0, 1, 0, -1, 1, 1, -1, -1};
inline constexpr std::array<int, 8> dircYAdjusts = {-1, 0, 1, 0, -1, 1, 1, -1};
inline constexpr std::array<int, 8> reverseDirections = {2, 3, 0, 1, 6, 7, 4, 5};
inline constexpr std::array kClockwise = {Dircs::North, Dircs::NE, Dircs::East, Dircs::SE,
                                          Dircs::South, Dircs::SW, Dircs::West, Dircs::NW};

/// For each desired direction, all eight in the order in which a search tries them: from the desired one to the
/// opposite, clockwise first.
inline constexpr auto bestDircTable = [] {
    constexpr std::array<int, 8> kTurns = {0, 1, 7, 2, 6, 3, 5, 4};
    std::array<std::array<int, 8>, 8> table{};
    for (int i = 0; i < 8; ++i)
        for (int k = 0; k < 8; ++k) table[size_t(kClockwise[i])][k] = toInt(kClockwise[(i + kTurns[k]) % 8]);
    return table;
}();

constexpr IPoint stepOf(Dircs direction) { return {dircXAdjusts[size_t(direction)], dircYAdjusts[size_t(direction)]}; }

/// The number of tiles that touch the sides of a building.
constexpr int getBuildingSizeCount(int size) { return size >= 1 && size <= 9 ? 4 * size : 0; }
/// The tiles that touch a building are numbered clockwise, from 0 above its north-west tile. Returns the position of
/// the tile with the number `count`, relative to the north-west tile.
constexpr IPoint getBuildingOffset(int size, int count)
{
    if (getBuildingSizeCount(size) == 0) return {};
    const int step = count % size;
    switch (count / size) {
    case 0: return {step, -1};
    case 1: return {size, step};
    case 2: return {size - 1 - step, size};
    default: return {-1, size - 1 - step};
    }
}

/// Returns these tiles in their order.
inline std::vector<IPoint> ringAround(IPoint northWest, int size)
{
    std::vector<IPoint> ring;
    for (int i = 0; i < getBuildingSizeCount(size); ++i) ring.push_back(northWest + getBuildingOffset(size, i));
    return ring;
}

constexpr int difference(int a, int b) { return a > b ? a - b : b - a; }
/// The number of steps without diagonal ones.
constexpr int getDistance(IPoint a, IPoint b) { return difference(a.x, b.x) + difference(a.y, b.y); }
/// The number of steps when diagonal ones are allowed.
constexpr int getDistToTarget(IPoint a, IPoint b) { return std::max(difference(a.x, b.x), difference(a.y, b.y)); }

/// Returns `None` if both tiles are the same.
constexpr Dircs getDircToTarget(IPoint from, IPoint to)
{
    const int dx = (to.x > from.x) - (to.x < from.x);
    const int dy = (to.y > from.y) - (to.y < from.y);
    for (int i = 0; i < 8; ++i)
        if (dircXAdjusts[i] == dx && dircYAdjusts[i] == dy) return Dircs(i);
    return Dircs::None;
}

// Unused part of the agreed interface:

/// Steps between tile indexes (y · 162 + x). They wrap around at the sides of the map, so stay one tile away from its
/// edge.
inline constexpr std::array<int, 8> sdircOfsets = {-162, 1, 162, -1, -161, 163, 161, -163};
/// The number of a walking figure's picture for each direction. The pictures are numbered clockwise from the
/// north-east.
inline constexpr std::array<int, 8> dircAnimOfsets = {7, 1, 3, 5, 0, 2, 4, 6};
constexpr int getDircOfset(Dircs direction) { return dircAnimOfsets[size_t(direction)]; }
constexpr int getDistanceFromCentre(IPoint tile) { return getDistance(tile, kMiddleOfMap); }
constexpr int getVerticalDistanceFromCentre(int y) { return difference(y, kMiddleOfMap.y); }
constexpr int getVerticalDistanceFromBottom(int y) { return difference(y, ShardLayout::kMapHeight); }
