#include "model/shard/Tiles.h"

#include "model/layer/Directions.h"
#include "model/shard/Shard.h"

namespace {

template <class Test> auto testSurroundings(const Shard& shard, int x, int y, Test test)
{
    std::array<decltype(test(shard.tile(0, 0))), kClockwise.size()> results{};
    for (size_t i = 0; i < kClockwise.size(); ++i) {
        const IPoint tile = IPoint(x, y) + stepOf(kClockwise[i]);
        if (Shard::isOnMap(tile)) results[i] = test(shard.tile(tile));
    }
    return results;
}

}

logicType typeAt(const Shard& shard, IPoint tile)
{
    return Shard::isOnMap(tile) ? shard.tile(tile).type() : logicType::Empty;
}

std::optional<const Building> buildingOn(const Shard& shard, IPoint tile)
{
    return Shard::isOnMap(tile) ? shard.findBuilding(shard.tile(tile).building()) : std::nullopt;
}

std::optional<const Building> unseenBuildingOn(const Shard& shard, IPoint tile, BuildingSet& seen)
{
    auto building = buildingOn(shard, tile);
    if (!building || seen[size_t(building->buildingID)]) return {};
    seen.set(size_t(building->buildingID));
    return building;
}

IPoint tileOf(const Building& building) { return {building.X(), building.Y()}; }

IPoint centreOf(const Building& building)
{
    const int offset = getBuildingSize(building.Type()) / 2;
    return {building.X() + offset, building.Y() + offset};
}

bool testMapType(const Shard& shard, int x, int y, bool ignoreLogic)
{
    if (!isInside({x, y})) return false;
    const Tile tile = shard.tile(x, y);
    const logicType type = tile.type();
    if (tile.isBuilding() || type == logicType::BuildingRoad) return false;
    // Trees and deposits of stone, iron and clay can't be built over; the kinds after clay can.
    return ignoreLogic || isBetween(type, logicType::Marble, logicType::Amber) || type == logicType::Grass ||
           isRuin(type);
}

bool isMapLocationValidForLegionPlacement(const Shard& shard, int x, int y)
{
    return isMapLocationValidForBarbarianPlacement(shard, x, y) && shard.tile(x, y).isWalkable();
}

bool isMapLocationValidForBarbarianPlacement(const Shard& shard, int x, int y)
{
    constexpr int kNoEntity = 0;
    return isInside({x, y}) && shard.tile(x, y).combat() == kNoEntity;
}

/// True for neighbours that are a bank.
Surroundings testSurroundingRiverTiles(const Shard& shard, int x, int y)
{
    return testSurroundings(shard, x, y, [](const Tile& tile) {
        const bool isGround = tile.type() > logicType::NoGo;  // nothing can stand on Empty, Star and NoGo tiles
        return isGround && !isWater(tile.type());
    });
}

/// True for neighbours that the road doesn't join.
Surroundings testSurroundingRoadTiles(const Shard& shard, int x, int y)
{
    return testSurroundings(shard, x, y, [&shard](const Tile& tile) {
        if (tile.isRoad()) return false;
        const auto building = tile.isBuilding() ? shard.findBuilding(tile.building()) : std::nullopt;
        const bool joinsRoads = building && (isForum(building->Type()) || building->Type() == buildingTypes::ExitArch);
        return !joinsRoads;
    });
}

// Unused part of the agreed interface:

std::optional<const Building> getMapBuildingPtrXY(const Shard& shard, int x, int y)
{
    return buildingOn(shard, {x, y});
}

std::optional<IPoint> findBuildingTopLeft(const Shard& shard, int x, int y)
{
    const int id = shard.tile(x, y).building();
    if (id < 1) return {};
    while (x > 0 && shard.tile(x - 1, y).building() == id) --x;
    while (y > 0 && shard.tile(x, y - 1).building() == id) --y;
    return IPoint(x, y);
}

bool setMapType(Shard& shard, int x, int y, logicType newType, bool ignoreLogic)
{
    Tile tile = shard.tile(x, y);
    const logicType type = tile.type();
    const bool canChange = (isBetween(type, logicType::Wood, logicType::Amber) && type != logicType::Clay) ||
                           type == logicType::Grass || isRuin(type) || type == logicType::Scrub;
    if (!ignoreLogic && !canChange) return false;
    tile.set_type(newType);
    return true;
}

std::array<int, 8> testSurroundingBuildingTiles(const Shard& shard, int x, int y)
{
    return testSurroundings(shard, x, y, [](const Tile& tile) -> int { return tile.building(); });
}
