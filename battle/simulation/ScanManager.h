#pragma once

#include "battle/simulation/Geometry.h"

#include <vector>

namespace battle {

/// The defender's buildings by zones of 4 × 4 cells, in which javelin throwers search for siege engines.
class ScanManager {
public:
    explicit ScanManager(Simulation& battle) : battleParent(battle), sZones(kZones * kZones) {}

    void addBuildingToCollisionZone(int thisBuilding, Cell anchor);
    void removeBuildingFromCollisionZone(int thisBuilding, Cell anchor);

    /// Returns the nearest siege engine in the zones that the range touches, or 0. It can be slightly out of range.
    int scanForClosestOBSBuilding(Cell centre, int range) const;

private:
    static constexpr int kZoneSize = 4;
    static constexpr int kZones = kMapSize / kZoneSize;
    static constexpr size_t kMaxBuildings = 10;  // further buildings in a zone aren't found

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
