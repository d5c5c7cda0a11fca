#pragma once

#include "model/city/BuildingPlacement.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"
#include "model/shard/Building.h"

#include <cstdint>
#include <optional>

constexpr TileRect kMapWithoutEdge{1, 1, ShardLayout::kLastTile, ShardLayout::kLastTile};

/// Writes land and buildings into a place's image. All random choices follow from the seed, so a map is the same each
/// time.
class Land {
public:
    Land(Shard& shard, uint32_t seed) : m_shard(shard), m_seed(seed) {}

    Shard& shard() { return m_shard; }

    /// Returns a number from 0 to range - 1.
    int random(int range);
    /// Returns a random tile of the rectangle.
    IPoint randomTile(const TileRect& rect);

    /// Removes everything from the map and covers it with grass. Its outermost tiles become impassable.
    void clear();
    void fill(const TileRect& rect, logicType type);
    void layRoad(const TileRect& rect);  // builds bridges over water
    /// Returns whether nothing but grass is there.
    bool isOpen(const TileRect& rect) const;

    /// Returns whether a deposit of trees or ore begins at this tile, the north-west one of four.
    bool isDeposit(IPoint tile) const;
    /// Places trees or ore on 2 × 2 tiles. Returns false when something else is there.
    bool addDeposit(IPoint corner, logicType kind);
    /// Places up to `numDeposits` deposits side by side, the first one at `start` or close to it.
    void addDeposits(IPoint start, logicType kind, int numDeposits, const TileRect& within);
    static constexpr int kLargestRock = 4;  // tiles along an edge
    /// Places a rock with edges of 1 … 4 tiles. Returns false when something else is there.
    bool addRock(IPoint corner, int size);
    /// How many of the remaining tiles of grass get something, in percent.
    struct Growth {
        int rocks = 0;
        int trees = 0;
        int scrub = 0;
    };
    void grow(const TileRect& rect, const Growth& growth);

    /// Adds a finished, working building. Returns nothing when the shard is full.
    std::optional<Building> build(buildingTypes type, IPoint tile, int rank = 0, PlayerID owner = PlayerID::Nobody);
    /// The same in a given record. A forum needs the record with the number of its plot.
    void build(Building building, buildingTypes type, IPoint tile, int rank, PlayerID owner);

private:
    Shard& m_shard;
    uint32_t m_seed;
};
