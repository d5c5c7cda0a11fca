#include "model/city/Sectors.h"

#include "model/rules/Buildings.h"

using enum Dircs;

namespace {

bool isRiver(const Shard& shard, int x, int y)
{
    return Shard::isOnMap(x, y) && shard.tile(x, y).type() == logicType::River;
}

bool isCanal(const Shard& shard, int x, int y)
{
    return isRiver(shard, x, y) || (Shard::isOnMap(x, y) && shard.tile(x, y).type() == logicType::BridgeRoad);
}

}

Dircs FindForumSector(const Shard& shard, const Building& forum)
{
    const int x = forum.X(), y = forum.Y();
    if (isCanal(shard, x - 6, y + 1)) return SE;
    if (isCanal(shard, x + 8, y + 1)) return NW;
    if (isCanal(shard, x + 1, y - 6)) return SW;
    return isCanal(shard, x + 1, y + 8) ? NE : None;
}

IPoint GetMapPosRelativeToForum(const Shard& shard, const Building& forum, IPoint distance)
{
    const IPoint centre(forum.X() + 1, forum.Y() + 1);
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
    const IPoint tile = GetMapPosRelativeToForum(shard, forum, distance);
    const int back = getBuildingSize(type) - 1;
    switch (FindForumSector(shard, forum)) {
    case NE: return tile - IPoint(back, back);
    case SE: return tile - IPoint(0, back);
    case NW: return tile - IPoint(back, 0);
    default: return tile;
    }
}

// The game doesn't use these yet.

namespace {

bool isDock(const Shard& shard, int x, int y)
{
    const Tile tile = shard.tile(x, y);
    if (!tile.isBuilding()) return false;
    const auto building = shard.getBuildingPtr(tile.building());
    return building && building->Type() == buildingTypes::Docks;
}

}

Dircs FindBuildingSector(const Building& building)
{
    const int x = building.X(), y = building.Y();
    if (y <= 55 && x < 106) return NE;
    if (y >= 107 && x > 56) return SW;
    return x > 55 || y <= 56 ? SE : NW;
}

Dircs FindWharfSector(const Shard& shard, const Building& wharf)
{
    constexpr int kDockSize = 8, kFarthest = 12;
    const int x = wharf.X(), y = wharf.Y();
    for (int left = x - kDockSize; left > 0; left -= kDockSize) {
        if (!isDock(shard, left, y)) continue;
        for (int down = 2; down <= kFarthest; down += 2)
            if (isRiver(shard, x, y + down)) return NE;
        return SW;
    }
    for (int right = 2; right <= kFarthest; right += 2)
        if (isRiver(shard, x + right, y)) return NW;
    return SE;
}

Dircs FindCentreBuildingSector(const Shard& shard, const Building& centreBuilding)
{
    const int x = centreBuilding.X(), y = centreBuilding.Y();
    if (isRiver(shard, x + 1, y - 9)) return SW;
    if (isRiver(shard, x + 11, y + 1)) return NW;
    if (isRiver(shard, x + 1, y + 11)) return NE;
    return isRiver(shard, x - 9, y + 1) ? SE : None;
}

IPoint GetBuildingLeftTileRelativeToForum(const Shard& shard, const Building& forum, IPoint distance,
                                          buildingTypes type)
{
    const IPoint tile = GetMapPosRelativeToForum(shard, forum, distance);
    const int back = getBuildingSize(type) - 1;
    switch (FindForumSector(shard, forum)) {
    case NE: return tile - IPoint(back, 0);
    case SW: return tile + IPoint(0, back);
    case NW: return tile + IPoint(-back, back);
    default: return tile;
    }
}
