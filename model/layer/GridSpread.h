#pragma once

#include "model/layer/Directions.h"
#include "model/layer/LayerData.h"
#include "model/rules/OwnershipAreas.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

#include <optional>
#include <span>

// The breadth-first search that most queries about the map use. Searches visit every tile of a city, so they read the
// city's bytes without creating views.

inline logicType typeAt(const Shard& shard, int tileIndex)
{
    return logicType(shard.innerSpace[size_t(tileIndex) * ShardLayout::kTileSize]);
}
inline int entityAt(const Shard& shard, int tileIndex)
{
    constexpr int kCombat = 6;  // the position of Tile::combat()
    const uint8_t* tile = &shard.innerSpace[size_t(tileIndex) * ShardLayout::kTileSize];
    return int16_t(tile[kCombat] << 8 | tile[kCombat + 1]);
}

// Barbarians walk on free open ground, and through their own huts.
inline bool isFree(const Shard& shard, int tileIndex) { return entityAt(shard, tileIndex) == 0; }
/// Unlike isWalkable(), this excludes the type `UnitWalkable` itself.
inline bool isOpenGround(const Shard& shard, int tileIndex)
{
    return typeAt(shard, tileIndex) > logicType::UnitWalkable;
}

/// The areas of a shard's map by tile; 0 = none.
class Zones {
public:
    explicit Zones(const Shard& shard) : m_areas(getOwnerDataMap(shard.ShardID, shard.provinceLevel)) {}
    int operator[](int tileIndex) const { return m_areas[tileIndex]; }
    int operator[](IPoint tile) const { return Shard::isOnMap(tile) ? m_areas[tileIndexOf(tile)] : 0; }

private:
    std::span<const uint8_t> m_areas;
};

struct GridNode {
    IPoint tile;
    int tileIndex = 0;
    int steps = 0;  // 1 at the start
};

enum class Step { Skip, Enter, Found };

inline constexpr std::array kMainDirections = {Dircs::North, Dircs::East, Dircs::South, Dircs::West};
inline constexpr std::array kAllDirections = {Dircs::North, Dircs::East, Dircs::South, Dircs::West,
                                              Dircs::NE,    Dircs::SE,   Dircs::SW,    Dircs::NW};
constexpr int kNoLimit = 0xFFFF;  // more steps than a search can take

/// Searches outwards from the start tiles. Calls `look(from, tile, tileIndex)` for the neighbours of every tile that it
/// enters. On `Found` the search ends and returns the tile from which the neighbour was seen. No search gets further
/// than `maximum` steps from the start.
template <class Directions, class Look>
std::optional<GridNode> spreadFrom(LayerData& data, std::span<const IPoint> starts, const Directions& directions,
                                   int maximum, Look look)
{
    LayerData::Spread spread(data);
    const auto enter = [&spread](IPoint tile, int steps) {
        if (!spread.isReached(tileIndexOf(tile))) spread.enter(tile, steps);
    };
    for (const IPoint start : starts)
        if (Shard::isOnMap(start)) enter(start, 1);

    while (const LayerData::Node* next = spread.next()) {
        const GridNode from{{next->x, next->y}, next->mapOfset, spread.value(LayerData::Layer::First, next->mapOfset)};
        if (from.steps > maximum) continue;
        for (const Dircs direction : directions) {
            const IPoint tile = from.tile + stepOf(direction);
            if (!Shard::isOnMap(tile)) continue;
            const Step step = look(from, tile, tileIndexOf(tile));
            if (step == Step::Found) return from;
            if (step == Step::Enter) enter(tile, from.steps + 1);
        }
    }
    return {};
}

/// Returns the `look` of a search that ends at a building for which `isWanted` returns true. It stays in the area of
/// `start` and doesn't cross water.
template <class IsWanted> auto lookForBuildings(const Shard& shard, IPoint start, IsWanted isWanted)
{
    const Zones zones(shard);
    return [&shard, zones, zone = zones[start], isWanted](const GridNode&, IPoint tile, int tileIndex) {
        const logicType type = typeAt(shard, tileIndex);
        const bool isClosed = !isUsable(type) || type == logicType::River;
        if (isClosed || zones[tileIndex] != zone) return Step::Skip;
        const auto building = belongsToBuilding(type) ? buildingOn(shard, tile) : std::nullopt;
        return building && isWanted(*building) ? Step::Found : Step::Enter;
    };
}
