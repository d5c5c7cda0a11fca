#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/Player.h"
#include "model/shard/Building.h"

#include <cstdint>
#include <optional>

class Shard;

/// North-west tile and size of a piece of land.
struct Plot {
    int x, y, width, height;
};

/// What lies where while a map is made. Everything depends on the map's seed alone, so a map comes out the same each
/// time.
class Land {
public:
    Land(Shard& shard, uint32_t seed) : m_shard(shard), m_seed(seed) {}

    Shard& shard() { return m_shard; }

    /// 0 … range - 1.
    int random(int range);

    /// Grass as far as the map goes, with nobody and nothing on it.
    void clear();
    void fill(const Plot& plot, logicType type);
    void road(const Plot& plot);  // water under it gets a bridge
    bool isOpen(const Plot& plot) const;

    /// Trees or ore on 2 × 2 tiles; false when something else lies there.
    bool addDeposit(int x, int y, logicType kind);
    /// As many deposits side by side as fit, growing from one.
    void addGrove(int x, int y, logicType kind, int deposits, const Plot& within);
    /// A rock of 1 … 4 tiles along an edge; false when something else lies there.
    bool addRock(int x, int y, int size);
    /// Rocks, trees and bushes on what is still grass.
    void grow(const Plot& plot, int rocksPercent, int treesPercent, int scrubPercent);

    /// Puts up a building that is finished and works. None when the shard is full.
    std::optional<Building> build(buildingTypes type, int x, int y, int rank = 0, PlayerID owner = PlayerID::Nobody);
    /// The same in a record that is chosen already, such as a forum's.
    void build(Building building, buildingTypes type, int x, int y, int rank, PlayerID owner);

private:
    Shard& m_shard;
    uint32_t m_seed;
};
