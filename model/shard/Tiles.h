#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/EconomyEnums.h"
#include "model/shard/ShardLayout.h"

#include <array>
#include <bitset>
#include <optional>
#include <ranges>

class Building;
class Shard;

// Queries about single tiles of a city map.

/// The number of a tile, row by row from the north, in lists of all tiles and in requests.
constexpr int tileIndexOf(IPoint tile) { return tile.y * ShardLayout::kMapWidth + tile.x; }
constexpr IPoint tileOfIndex(int tileIndex)
{
    return {tileIndex % ShardLayout::kMapWidth, tileIndex / ShardLayout::kMapWidth};
}
/// All tiles of a map, row by row.
inline auto allTiles() { return std::views::iota(0, ShardLayout::kNumTiles) | std::views::transform(tileOfIndex); }

/// Returns whether a tile belongs to the city, which ends one tile before the edge of the map.
constexpr bool isInside(IPoint tile)
{
    using ShardLayout::kLastTile;
    return tile.x >= 1 && tile.y >= 1 && tile.x <= kLastTile && tile.y <= kLastTile;
}

/// Returns the type of a tile; Empty outside of the map.
logicType typeAt(const Shard& shard, IPoint tile);
/// False for Empty, Star and NoGo tiles, on which nothing can stand.
constexpr bool isUsable(logicType type) { return type > logicType::NoGo; }
/// Returns the building that covers a tile, or nothing. The tile may lie outside of the map.
std::optional<const Building> buildingOn(const Shard& shard, IPoint tile);
/// A set of building IDs.
using BuildingSet = std::bitset<ShardLayout::kNumBuildings>;
/// Returns the building on a tile only once: adds it to `seen`.
std::optional<const Building> unseenBuildingOn(const Shard& shard, IPoint tile, BuildingSet& seen);
/// Returns the north-west tile of a building.
IPoint tileOf(const Building& building);
/// Returns the middle tile of a building, or of one that would stand there with its north-west tile at `corner`.
IPoint centreOf(const Building& building);
constexpr IPoint centreOf(IPoint corner, int size) { return corner + IPoint(size / 2, size / 2); }

/// Returns whether the tile can be built on. With `ignoreLogic` it only has to lie within the city and to
/// be free of buildings.
bool testMapType(const Shard& shard, IPoint tile, bool ignoreLogic = false);

bool isMapLocationValidForLegionPlacement(const Shard& shard, IPoint tile);
bool isMapLocationValidForBarbarianPlacement(const Shard& shard, IPoint tile);  // only used by the function above

// The neighbours of a tile, clockwise from the north, from which the picture of a river or road is chosen.
using Surroundings = std::array<bool, 8>;
Surroundings testSurroundingRiverTiles(const Shard& shard, IPoint centre);  // true = a bank
Surroundings testSurroundingRoadTiles(const Shard& shard, IPoint centre);   // true = no road to join

// Unused part of the agreed interface:

std::optional<const Building> getMapBuildingPtrXY(const Shard& shard, int x, int y);
/// Returns the north-west tile of the building that covers a tile, found by following its tiles on the map; nothing on
/// open land.
std::optional<IPoint> findBuildingTopLeft(const Shard& shard, IPoint tile);
/// Changes the type of a tile. Without `ignoreLogic` only open land, ruins, trees and deposits other than clay are
/// changed.
bool setMapType(Shard& shard, IPoint tile, logicType newType, bool ignoreLogic);
std::array<int, 8> testSurroundingBuildingTiles(const Shard& shard, IPoint centre);  // building ids
