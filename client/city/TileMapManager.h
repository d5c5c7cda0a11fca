#pragma once

#include "client/city/CityViewer.h"
#include "client/city/TileSpriteData.h"
#include "model/layer/IPoint.h"

#include <memory>
#include <vector>

class Shard;

/// What every tile of the city on show looks like, worked out from its image. Draws nothing.
class TileMapManager {
public:
    TileMapManager();

    /// After an update or for another city. Answers the tiles that look different now.
    std::vector<IPoint> generateTileMap(const Shard& shard, const CityViewer& viewer, int64_t gameTick);

    /// After a change on the spot: only the tiles less than `range` away, so that the deed is seen at once.
    std::vector<IPoint> regeneratePartialTileMap(const Shard& shard, const CityViewer& viewer, int64_t gameTick,
                                                 IPoint tile, int range);

    const TileSpriteData& getTileElement(int x, int y) const;

    // The game doesn't use this yet.
    std::vector<IPoint> regeneratePartialTileMapForBuilding(const Shard& shard, const CityViewer& viewer,
                                                            int64_t gameTick, int buildingID);

private:
    std::vector<IPoint> regenerate(const Shard& shard, const CityViewer& viewer, int64_t gameTick, IPoint from,
                                   IPoint to);

    std::vector<std::unique_ptr<const TileSpriteData>> m_tiles;  // by y · 162 + x; none where nothing stands
};

/// One tile's record.
TileSpriteData processTileElement(const Shard& shard, int x, int y, const CityViewer& viewer, int64_t gameTick);
