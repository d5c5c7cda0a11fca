#pragma once

#include "battle/simulation/Geometry.h"

#include <vector>

namespace battle {

/// Lists the defender's buildings by zones of 4 × 4 cells, for javelins that look for a siege engine.
class ScanManager {
public:
    explicit ScanManager(Simulation& battle) : battleParent(battle), sZones(kZones * kZones) {}

    void addBuildingToCollisionZone(int thisBuilding, Cell anchor);
    void removeBuildingFromCollisionZone(int thisBuilding, Cell anchor);

    /// The nearest siege engine in the zones that the range touches, or 0. It may lie a little beyond the range.
    int scanForClosestOBSBuilding(Cell centre, int range) const;

private:
    static constexpr int kZoneSize = 4;
    static constexpr int kZones = kMapSize / kZoneSize;
    static constexpr size_t kMaxBuildings = 10;  // further ones in a zone are never found

    struct Entry {
        int building;
        Cell anchor;
    };
    using sZone = std::vector<Entry>;
    sZone& zoneOf(Cell cell) { return sZones[cell.x / kZoneSize + cell.y / kZoneSize * kZones]; }

    Simulation& battleParent;
    std::vector<sZone> sZones;
};

}
