#pragma once

#include "client/city/CityViewer.h"
#include "client/city/SpriteCollectionStringData.h"
#include "model/layer/IPoint.h"

#include <functional>
#include <vector>

class Shard;

// Which picture a tile shows, by what it is and what lies around it.

/// Tiles of one kind differ a little. Each keeps its look through every update, on every machine.
struct TileVariant {
    TileVariant(int x, int y);
    int oneToTwo, oneToFour, oneToEight;
};

/// Land, resources, ruins, bridges and buildings; nothing for open land. Roads and rivers have functions of their own.
SpriteCollectionStringData getMapGraphicString(const Shard& shard, int x, int y, const CityViewer& viewer);

/// Is (x, y) the lower left tile of two by two of its kind? Only there the picture of a resource is drawn.
bool CanPlaceResourceSprite(const Shard& shard, int x, int y);

/// What joins a tile to its neighbours: one of 15 shapes, turned by quarters.
struct TileShape {
    int code = -1;     // 97 … 111
    int rotation = 0;  // degrees
};
TileShape getRiverRoadTile(const Shard& shard, int x, int y, bool isRoad);
/// A road that isn't laid yet, among others that aren't.
TileShape getPlannedRoadTile(const Shard& shard, IPoint tile, const std::function<bool(IPoint)>& isPlanned);
SpriteCollectionStringData getRiverTileString(TileShape shape, int x, int y);
/// Lies over water that is too narrow for a coast; not shown elsewhere.
SpriteCollectionStringData getCanalBanks(TileShape shape);
SpriteCollectionStringData getRoadTileString(TileShape shape, int x, int y);

/// A rock of size × size tiles, whose lower left tile is given.
struct Rock {
    IPoint tile;
    int size;
};
/// The rocks that a map is made with. No update changes them.
std::vector<Rock> findRocks(const Shard& shard);
SpriteCollectionStringData getRockString(const Rock& rock);
