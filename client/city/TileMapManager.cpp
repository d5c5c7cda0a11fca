/*
 * Turns a city's tiles into records that say what to draw, and remembers the last record of each
 * tile. A pass works out fresh records for a rectangle of tiles, compares them with the stored
 * ones and returns the tiles that differ, so that a map can redraw just those. A record starts
 * with the main picture; the south-west tile of a building then gets the building's state, signs
 * and animation as well. Look-ups show the state of the last pass.
 */
#include "client/city/TileMapManager.h"

#include "base/Check.h"
#include "battle/forts/Forts.h"
#include "client/city/BuildingAnimation.h"
#include "client/city/BuildingOverlays.h"
#include "client/city/BuildingSprites.h"
#include "client/city/TileSprites.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

#include <algorithm>

namespace {

// Returned by reference for tiles without a record, and compared with to decide whether a record
// is worth storing.
const TileSpriteData kNothing;

// Expects the record to hold the building's main picture already. Barbarian buildings and stone
// circles leave early, so they keep a footprint of one tile and get no rank, status or animation.
void processBuilding(TileSpriteData& record, const Shard& shard, const Building& building, const CityViewer& viewer,
                     int64_t gameTick)
{
    const buildingTypes type = building.Type();
    record.isCurrentPlayersBuilding = viewer.is(building.Player());
    record.isTintedRed = !record.isCurrentPlayersBuilding && attackerOf(shard, building);
    if (isBarbBuilding(type) || IsStoneCircle(type)) {
        record.isBurning = isBarbBuilding(type) && building.turnedOn();  // the fire of an active hut
        if (IsStoneCircle(type) && !building.B1_StoneCircleInactive()) addStoneCircleOverlay(record);
        return;
    }
    // Has to come before the wharf's plot below, which is chosen by this width. A size of 0 still
    // gives one tile.
    record.xWidth = record.yWidth = std::max(1, getBuildingSize(type));
    record.shouldBeGrayscale = viewer.isNewcomersIsland && isCityCentreFeedinDisabledBuilding(type);
    // Only until the repair begins, so that the player sees from afar which forts still wait for it.
    record.isBurning = hasBlockingRadius(type) && battle::needsRepair(building);
    // Replaces the picture chosen earlier while a wharf has rank 0: an unlocked one shows its own
    // plot, a locked one the bare plot of its size.
    if (isWharf(type) && building.buildingUpgradeRank() < 1)
        record.mapGraphicCollectionData =
            isWharfUnlocked(shard, building)
                ? GetPlotSpriteStringCollection(type)
                : SpriteCollectionStringData{SpriteCollection::Terrain, GetPlotString(record.xWidth)};
    record.buildingRank = rankShown(building, gameTick);
    setStatus(record, shard, building, viewer, gameTick);
    setCommodity(record, shard, building, viewer, gameTick);
    addPieces(record, shard, building, viewer, gameTick);
    record.animation = animationClip(building, viewer);
}

TileSpriteData waterTile(TileShape shape, IPoint tile)
{
    TileSpriteData record{.mapGraphicCollectionData = getRiverTileString(shape, tile)};
    if (const auto banks = getCanalBanks(shape); banks.isShown())
        record.pieces.push_back({.sprite = banks, .depth = 0});
    return record;
}

}

TileSpriteData processTileElement(const Shard& shard, IPoint at, const CityViewer& viewer, int64_t gameTick)
{
    TileSpriteData record;
    const Tile tile = shard.tile(at);
    switch (tile.type()) {
    case logicType::Empty:
    case logicType::Grass: return record;
    case logicType::River: return waterTile(getRiverRoadTile(shard, at, /*isRoad=*/false), at);
    case logicType::Road1:
        record.mapGraphicCollectionData = getRoadTileString(getRiverRoadTile(shard, at, /*isRoad=*/true), at);
        return record;
    default: record.mapGraphicCollectionData = getMapGraphicString(shard, at, viewer);
    }

    record.isAScrub = tile.type() == logicType::Scrub;
    if (tile.type() == logicType::RuinAnchor) {
        record.isARuin = true;
        // Keeps the footprint within 1 to 9 whatever the anchor's data says: a size of 0 becomes
        // 1.
        record.xWidth = record.yWidth = std::clamp(sizeOfRuin(tile.data()), 1, 9);
    }
    if (tile.type() == logicType::BridgeRoad) addBridgePieces(record, at);
    if (!tile.isBuilding()) return record;
    // The building's other tiles get the ID too, but the details are worked out once, on the
    // south-west tile. If the city lacks the building, the record keeps just the ID and the
    // picture.
    record.buildingID = tile.building();
    if (tile.type() == logicType::Building)  // the south-west tile; the others are BuildingX
        if (const auto building = shard.findBuilding(tile.building()))
            processBuilding(record, shard, *building, viewer, gameTick);
    return record;
}

TileMapManager::TileMapManager() : m_tiles(ShardLayout::kNumTiles) {}

// The reference is valid until a later pass replaces or drops this tile's record.
const TileSpriteData& TileMapManager::getTileElement(IPoint tile) const
{
    if (!CHECK(Shard::isOnMap(tile))) return kNothing;
    const auto& record = m_tiles[tileIndexOf(tile)];
    return record ? *record : kNothing;
}

std::vector<IPoint> TileMapManager::regenerate(const Shard& shard, const CityViewer& viewer, int64_t gameTick,
                                               const TileRect& part)
{
    std::vector<IPoint> changed;
    part.forEachTile([&](IPoint tile) {
        TileSpriteData record = processTileElement(shard, tile, viewer, gameTick);
        if (record == getTileElement(tile)) return;
        // Has to be known before the record is moved from. A tile that has become bare loses its
        // record but is still reported, so that its old picture can be removed.
        const bool isBare = record == kNothing;
        m_tiles[tileIndexOf(tile)] = isBare ? nullptr : std::make_unique<TileSpriteData>(std::move(record));
        changed.push_back(tile);
    });
    return changed;
}

std::vector<IPoint> TileMapManager::generateTileMap(const Shard& shard, const CityViewer& viewer, int64_t gameTick)
{
    return regenerate(shard, viewer, gameTick, {0, 0, ShardLayout::kMapWidth, ShardLayout::kMapHeight});
}

std::vector<IPoint> TileMapManager::regeneratePartialTileMap(const Shard& shard, const CityViewer& viewer,
                                                             int64_t gameTick, IPoint tile, int range)
{
    return regenerate(shard, viewer, gameTick, {tile.x - range, tile.y - range, 2 * range, 2 * range});
}

// Unused part of the agreed interface:

std::vector<IPoint> TileMapManager::regeneratePartialTileMapForBuilding(const Shard& shard, const CityViewer& viewer,
                                                                        int64_t gameTick, int buildingID)
{
    const auto building = shard.findBuilding(buildingID);
    if (!building) return {};
    // The two extra tiles take in the surroundings: a size of 5 gives a half of 2 and a range of
    // 4.
    const int half = getBuildingSize(building->Type()) / 2;
    return regeneratePartialTileMap(shard, viewer, gameTick, centreOf(*building), half + 2);
}
