#pragma once

#include "client/city/CityViewer.h"
#include "client/city/SpriteCollectionStringData.h"
#include "model/layer/IPoint.h"

#include <functional>
#include <vector>

class Shard;

// The picture of a tile, by its type and its surroundings.

/// Varies the look of tiles of one kind. A tile keeps its variant through every update, on every machine.
struct TileVariant {
    explicit TileVariant(IPoint tile);
    int oneToTwo;
    int oneToFour;
    int oneToEight;
};

/// Land, resources, ruins, bridges and buildings; empty for open land. Roads and rivers have functions of their own.
SpriteCollectionStringData getMapGraphicString(const Shard& shard, IPoint at, const CityViewer& viewer);

/// Returns whether the tile is the south-west one of two by two tiles of one kind. Only there is the picture of a
/// resource drawn.
bool CanPlaceResourceSprite(const Shard& shard, IPoint tile);

/// How a tile joins its neighbours: one of 15 shapes, turned by multiples of 90°.
struct TileShape {
    int code = -1;     // 97 … 111, as in the names of canals' pictures
    int rotation = 0;  // degrees
};
TileShape getRiverRoadTile(const Shard& shard, IPoint tile, bool isRoad);
/// The shape of a road that isn't laid yet, joined to other planned tiles.
TileShape getPlannedRoadTile(const Shard& shard, IPoint tile, const std::function<bool(IPoint)>& isPlanned);
SpriteCollectionStringData getRiverTileString(TileShape shape, IPoint tile);
/// Drawn over water that is too narrow for a coast; empty elsewhere.
SpriteCollectionStringData getCanalBanks(TileShape shape);
SpriteCollectionStringData getRoadTileString(TileShape shape, IPoint tile);

/// A rock of size × size tiles, whose south-west tile is given.
struct Rock {
    IPoint tile;
    int size;
};
/// The rocks of the city's original map. No update changes them.
std::vector<Rock> findRocks(const Shard& shard);
SpriteCollectionStringData getRockString(const Rock& rock);
