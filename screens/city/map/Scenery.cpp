#include "screens/city/map/Scenery.h"

#include "base/Texts.h"
#include "client/city/TileSprites.h"
#include "engine/map/Ground.h"
#include "model/shard/Shard.h"
#include "screens/city/map/CityMapView.h"

#include <algorithm>
#include <utility>

using ShardLayout::kLastTile;
using ShardLayout::kMapWidth;

namespace {

constexpr int kFar = 32;  // tiles beyond the edge, where the haze hides everything

/// Returns whether a road or canal leaves the map close to a tile that lies beyond the edge.
bool isNearWayOut(const Shard& shard, int x, int y)
{
    constexpr int kReach = 3;
    const int nearestX = std::clamp(x, 1, kLastTile);
    const int nearestY = std::clamp(y, 1, kLastTile);
    // Looks along the edge: x changes above and below the map, y beside it.
    for (int i = -kReach; i <= kReach; ++i) {
        const int edgeX = x == nearestX ? std::clamp(x + i, 1, kLastTile) : nearestX;
        const int edgeY = y == nearestY ? std::clamp(y + i, 1, kLastTile) : nearestY;
        const Tile tile = shard.tile(edgeX, edgeY);
        if (tile.isRoad() || tile.type() == logicType::River) return true;
    }
    return false;
}

/// Adds a piece of road or water beyond the map's edge.
void addGround(CityMapView& map, const SpriteCollectionStringData& sprite, IPoint tile,
               std::vector<engine::Sprite>& scenery)
{
    scenery.push_back(map.ground().add(map.picture(sprite), worldOf(tile), CityMapView::kGroundDepth - 1));
}

/// Continues roads and canals beyond the map's edge.
void layWaysOut(CityMapView& map, const Shard& shard, std::vector<engine::Sprite>& scenery)
{
    for (int along = 2; along < kLastTile; ++along)
        for (const auto& [start, out] : {std::pair(IPoint(1, along), IPoint(-1, 0)),
                                         {{along, 1}, {0, -1}},
                                         {{kLastTile, along}, {1, 0}},
                                         {{along, kLastTile}, {0, 1}}}) {
            const Tile tile = shard.tile(start);
            const bool isRoad = tile.isRoad();
            if (!isRoad && tile.type() != logicType::River) continue;
            // The last piece before the edge is repeated beyond it. This only fits if the piece comes straight from
            // inside: the tile behind it must belong to the road or canal, too.
            const IPoint inside = start - out - out;
            const bool leadsOut = shard.tile(inside).type() == tile.type();
            if (!leadsOut) continue;  // it runs along the edge
            // Read one tile before the edge, where the road or canal doesn't end yet.
            const TileShape shape = getRiverRoadTile(shard, start - out, isRoad);
            // The map's last tile shows the end of a road, so the first piece covers this tile. Canals show no end.
            const int firstStep = isRoad ? 0 : 1;
            for (int step = firstStep; step < kFar; ++step) {
                const IPoint beyond = start + out * step;
                addGround(map, isRoad ? getRoadTileString(shape, beyond) : getRiverTileString(shape, beyond), beyond,
                          scenery);
            }
        }
}

/// Covers the corners beyond the map with water where the sea reaches them, as around an island.
void laySeaAtCorners(CityMapView& map, const Shard& shard, std::vector<engine::Sprite>& scenery)
{
    for (const auto& [corner, out] : {std::pair(IPoint(1, 1), IPoint(-1, -1)),
                                      {{kLastTile, 1}, {1, -1}},
                                      {{1, kLastTile}, {-1, 1}},
                                      {{kLastTile, kLastTile}, {1, 1}}}) {
        const IPoint inside = corner - out - out;
        const bool isSea =
            shard.tile(corner).type() == logicType::River && shard.tile(inside).type() == logicType::River;
        if (!isSea) continue;
        const TileShape shape = getRiverRoadTile(shard, inside, /*isRoad=*/false);
        for (int i = 0; i < kFar; ++i)
            for (int j = 0; j < kFar; ++j) {
                if (i == 0 && j == 0) continue;  // the corner itself is a tile of the map
                const IPoint beyond(corner.x + out.x * i, corner.y + out.y * j);
                addGround(map, getRiverTileString(shape, beyond), beyond, scenery);
            }
    }
}

void layWoods(CityMapView& map, const Shard& shard, std::vector<engine::Sprite>& scenery)
{
    constexpr int kWoods = 30;  // tiles beyond the edge
    for (int y = -kWoods; y < kMapWidth + kWoods; y += 2)
        for (int x = -kWoods; x < kMapWidth + kWoods; x += 2) {
            const int distance = std::max({-x, x - kMapWidth + 1, -y, y - kMapWidth + 1});  // from the map's edge
            if (distance < 2) continue;
            // Large and small clearings, fewer of them farther out
            const double density = engine::smoothNoise(x / 9.0 + 50, y / 9.0) * 0.8 +
                                   engine::smoothNoise(x / 2.5, y / 2.5 + 9) * 0.2 + std::min(distance, 12) * 0.03;
            if (density < 0.5 || isNearWayOut(shard, x, y)) continue;
            const TileVariant variant({x, y});
            const QPointF corner = worldOf(x, y) + QPointF(variant.oneToEight * 5 - 20, variant.oneToFour * 5 - 10);
            const std::string trees = "environment_trees_2x2_" + digits(variant.oneToEight, 4);
            scenery.push_back(
                map.things().add(map.picture({SpriteCollection::Terrain, trees}), corner, float(corner.y())));
        }
}

}

std::vector<engine::Sprite> layScenery(CityMapView& map, const Shard& shard)
{
    std::vector<engine::Sprite> scenery;
    for (const Rock& rock : findRocks(shard)) {
        const QPointF corner = worldOf(rock.tile);
        scenery.push_back(map.things().add(map.picture(getRockString(rock)), corner, float(corner.y())));
    }
    layWoods(map, shard, scenery);
    layWaysOut(map, shard, scenery);
    laySeaAtCorners(map, shard, scenery);
    return scenery;
}
