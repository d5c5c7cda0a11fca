#include "model/city/Sectors.h"

#include "model/rules/Buildings.h"
#include "model/shard/Tiles.h"

using enum Dircs;

namespace {

bool isRiver(const Shard& shard, int x, int y) { return typeAt(shard, {x, y}) == logicType::River; }
bool isRiverOrBridge(const Shard& shard, int x, int y) { return isWater(typeAt(shard, {x, y})); }

}

Dircs FindForumSector(const Shard& shard, const Building& forum)
{
    // The side on which a forum has a canal nearby tells its quarter.
    constexpr int kToCanal = 7;
    const IPoint centre = centreOf(forum);
    if (isRiverOrBridge(shard, centre.x - kToCanal, centre.y)) return SE;
    if (isRiverOrBridge(shard, centre.x + kToCanal, centre.y)) return NW;
    if (isRiverOrBridge(shard, centre.x, centre.y - kToCanal)) return SW;
    return isRiverOrBridge(shard, centre.x, centre.y + kToCanal) ? NE : None;
}

Dircs FindBuildingSector(const Building& building)
{
    // The quarters surround the city centre like the sails of a windmill. The centre itself counts as south-east.
    const int x = building.X();
    const int y = building.Y();
    if (y <= 55 && x < 106) return NE;
    if (y >= 107 && x > 56) return SW;
    return x > 55 || y <= 56 ? SE : NW;
}

IPoint GetMapPosRelativeToForum(const Shard& shard, const Building& forum, IPoint distance)
{
    const IPoint centre = centreOf(forum);
    switch (FindForumSector(shard, forum)) {
    case NE: return centre + IPoint(distance.y, -distance.x);
    case SE: return centre + distance;
    case SW: return centre + IPoint(-distance.y, distance.x);
    case NW: return centre - distance;
    default: return centre;
    }
}

IPoint GetBuildingTopTileRelativeToForum(const Shard& shard, const Building& forum, IPoint distance, buildingTypes type)
{
    // The building extends from this corner in a direction that turns with the quarter. The top tile has the lowest x
    // and the lowest y.
    const IPoint corner = GetMapPosRelativeToForum(shard, forum, distance);
    const int toNextCorner = getBuildingSize(type) - 1;
    switch (FindForumSector(shard, forum)) {
    case NE: return corner - IPoint(toNextCorner, toNextCorner);
    case SE: return corner - IPoint(0, toNextCorner);
    case NW: return corner - IPoint(toNextCorner, 0);
    default: return corner;
    }
}

// Unused part of the agreed interface:

static bool isDock(const Shard& shard, int x, int y)
{
    const auto building = buildingOn(shard, {x, y});
    return building && building->Type() == buildingTypes::Docks;
}

Dircs FindWharfSector(const Shard& shard, const Building& wharf)
{
    constexpr int kDockSize = 8;
    constexpr int kWharfSize = 2;
    constexpr int kFarthest = 12;
    const int x = wharf.X();
    const int y = wharf.Y();
    // A wharf with a dock to its west lies in the north-east or south-west, any other in the north-west or south-east.
    // The side on which the river flows decides between the two.
    for (int dockX = x - kDockSize; dockX > 0; dockX -= kDockSize) {
        if (!isDock(shard, dockX, y)) continue;
        for (int distance = kWharfSize; distance <= kFarthest; distance += kWharfSize)
            if (isRiver(shard, x, y + distance)) return NE;
        return SW;
    }
    for (int distance = kWharfSize; distance <= kFarthest; distance += kWharfSize)
        if (isRiver(shard, x + distance, y)) return NW;
    return SE;
}

Dircs FindCentreBuildingSector(const Shard& shard, const Building& centreBuilding)
{
    constexpr int kToRiver = 10;
    const IPoint tile = tileOf(centreBuilding) + IPoint(1, 1);
    if (isRiver(shard, tile.x, tile.y - kToRiver)) return SW;
    if (isRiver(shard, tile.x + kToRiver, tile.y)) return NW;
    if (isRiver(shard, tile.x, tile.y + kToRiver)) return NE;
    return isRiver(shard, tile.x - kToRiver, tile.y) ? SE : None;
}

IPoint GetBuildingLeftTileRelativeToForum(const Shard& shard, const Building& forum, IPoint distance,
                                          buildingTypes type)
{
    // The building extends from this corner in a direction that turns with the quarter. The leftmost tile has the
    // lowest x and the highest y.
    const IPoint corner = GetMapPosRelativeToForum(shard, forum, distance);
    const int toNextCorner = getBuildingSize(type) - 1;
    switch (FindForumSector(shard, forum)) {
    case NE: return corner - IPoint(toNextCorner, 0);
    case SW: return corner + IPoint(0, toNextCorner);
    case NW: return corner + IPoint(-toNextCorner, toNextCorner);
    default: return corner;
    }
}
