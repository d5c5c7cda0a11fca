#pragma once

#include "client/city/CityViewer.h"
#include "client/city/TileSpriteData.h"
#include "model/layer/IPoint.h"

#include <memory>
#include <vector>

class Shard;
struct TileRect;

/// Works out from the city's data what every tile looks like. Draws nothing.
class TileMapManager {
public:
    TileMapManager();

    /// Called after an update or for another city. Returns the tiles whose look has changed.
    std::vector<IPoint> generateTileMap(const Shard& shard, const CityViewer& viewer, int64_t gameTick);

    /// Does the same only for tiles less than `range` away, so that the player's change shows at once.
    std::vector<IPoint> regeneratePartialTileMap(const Shard& shard, const CityViewer& viewer, int64_t gameTick,
                                                 IPoint tile, int range);

    const TileSpriteData& getTileElement(IPoint tile) const;

    // Unused part of the agreed interface:
    std::vector<IPoint> regeneratePartialTileMapForBuilding(const Shard& shard, const CityViewer& viewer,
                                                            int64_t gameTick, int buildingID);

private:
    std::vector<IPoint> regenerate(const Shard& shard, const CityViewer& viewer, int64_t gameTick,
                                   const TileRect& part);

    std::vector<std::unique_ptr<const TileSpriteData>> m_tiles;  // by tile; nullptr where nothing is shown
};

/// Works out the record of one tile.
TileSpriteData processTileElement(const Shard& shard, IPoint at, const CityViewer& viewer, int64_t gameTick);
