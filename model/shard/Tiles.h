#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/EconomyEnums.h"

#include <array>
#include <optional>

class Building;
class Shard;

// Questions about single tiles of a city map.

/// The building that covers a tile; none outside the map.
std::optional<const Building> getMapBuildingPtrXY(const Shard& shard, int x, int y);

/// May something be built on the tile? `ignoreLogic` asks only whether no building stands there.
bool testMapType(const Shard& shard, int x, int y, bool ignoreLogic);

bool isMapLocationValidForLegionPlacement(const Shard& shard, int x, int y);
bool isMapLocationValidForBarbarianPlacement(const Shard& shard, int x, int y);

// What lies around a tile, clockwise from the north: how a river or a road picture is chosen.
using Surroundings = std::array<bool, 8>;
Surroundings testSurroundingRiverTiles(const Shard& shard, int x, int y);  // true = a bank
Surroundings testSurroundingRoadTiles(const Shard& shard, int x, int y);   // true = no road to join

// The game doesn't use these yet.

/// North-west tile of the building that covers a tile, found by walking over the map; none on open land.
std::optional<IPoint> findBuildingTopLeft(const Shard& shard, int x, int y);
/// Gives a tile another type. Without `ignoreLogic` only open land changes.
bool setMapType(Shard& shard, int x, int y, logicType newType, bool ignoreLogic);
std::array<int, 8> testSurroundingBuildingTiles(const Shard& shard, int x, int y);  // building ids
