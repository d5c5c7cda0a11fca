/*
 * Answers questions about single tiles of a city map: their type, the building on them, whether
 * something may be placed there and what surrounds them. Two bounds are in use: Shard::isOnMap
 * takes in the whole map, while isInside leaves out its outermost ring. Looking up the type or
 * building of a tile off the map gives an empty answer, so callers can probe neighbours without a
 * check of their own.
 */
#include "model/shard/Tiles.h"

#include "model/layer/Directions.h"
#include "model/shard/Shard.h"

namespace {

// Entry i of the result belongs to the direction kClockwise[i]. Neighbours off the map aren't
// passed to `test`; their entries keep the initial false or 0.
template <class Test> auto testSurroundings(const Shard& shard, IPoint centre, Test test)
{
    std::array<decltype(test(shard.tile(0, 0))), kClockwise.size()> results{};
    for (size_t i = 0; i < kClockwise.size(); ++i) {
        const IPoint tile = centre + stepOf(kClockwise[i]);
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

// Made for loops over an area: a building of 3 x 3 tiles is returned for the first of its tiles
// and not for the other eight. The ID must be below kNumBuildings, as operator[] of a bitset
// doesn't check its index.
std::optional<const Building> unseenBuildingOn(const Shard& shard, IPoint tile, BuildingSet& seen)
{
    auto building = buildingOn(shard, tile);
    if (!building || seen[building->buildingID]) return {};
    seen.set(size_t(building->buildingID));
    return building;
}

IPoint tileOf(const Building& building) { return {building.X(), building.Y()}; }

// An even size has no middle tile: size 4 gives an offset of 2, the south-eastern one of the four
// in the middle.
IPoint centreOf(const Building& building) { return centreOf(tileOf(building), getBuildingSize(building.Type())); }

bool testMapType(const Shard& shard, IPoint at, bool ignoreLogic)
{
    if (!isInside(at)) return false;
    const Tile tile = shard.tile(at);
    const logicType type = tile.type();
    if (belongsToBuilding(type)) return false;
    // Trees and deposits of stone, iron and clay can't be built over; the kinds after clay can.
    return ignoreLogic || isBetween(type, logicType::Marble, logicType::Amber) || type == logicType::Grass ||
           isRuin(type);
}

bool isMapLocationValidForLegionPlacement(const Shard& shard, IPoint tile)
{
    // The first test also makes sure that the tile lies within the city before it is read for the
    // second.
    return isMapLocationValidForBarbarianPlacement(shard, tile) && shard.tile(tile).isWalkable();
}

bool isMapLocationValidForBarbarianPlacement(const Shard& shard, IPoint tile)
{
    return isInside(tile) && shard.tile(tile).combat() == 0;
}

/// True for neighbours that are a bank.
Surroundings testSurroundingRiverTiles(const Shard& shard, IPoint centre)
{
    // Empty, Star and NoGo tiles yield false like water, and so does the space off the map, so a
    // river seems to go on there.
    return testSurroundings(shard, centre,
                            [](const Tile& tile) { return isUsable(tile.type()) && !isWater(tile.type()); });
}

/// True for neighbours that the road doesn't join.
Surroundings testSurroundingRoadTiles(const Shard& shard, IPoint centre)
{
    return testSurroundings(shard, centre, [&shard](const Tile& tile) {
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

// Walks west and then north while the ID stays the same, which relies on a building covering a
// full rectangle. From (12, 21) in a building of size 3 at (10, 20), x falls to 10 and then y to
// 20.
std::optional<IPoint> findBuildingTopLeft(const Shard& shard, IPoint tile)
{
    const int id = shard.tile(tile).building();
    if (id < 1) return {};
    while (tile.x > 0 && shard.tile(tile.x - 1, tile.y).building() == id) --tile.x;
    while (tile.y > 0 && shard.tile(tile.x, tile.y - 1).building() == id) --tile.y;
    return tile;
}

bool setMapType(Shard& shard, IPoint at, logicType newType, bool ignoreLogic)
{
    Tile tile = shard.tile(at);
    const logicType type = tile.type();
    // Clay lies between Wood and Amber, so it has to be excluded by name.
    const bool canChange = (isBetween(type, logicType::Wood, logicType::Amber) && type != logicType::Clay) ||
                           type == logicType::Grass || isRuin(type) || type == logicType::Scrub;
    if (!ignoreLogic && !canChange) return false;
    tile.set_type(newType);
    return true;
}

std::array<int, 8> testSurroundingBuildingTiles(const Shard& shard, IPoint centre)
{
    return testSurroundings(shard, centre, [](const Tile& tile) -> int { return tile.building(); });
}
