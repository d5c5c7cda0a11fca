/*
 * Keeps buildings in coarse zones, so that a search for siege engines only looks at the zones near
 * the thrower. A building belongs to the one zone that contains its anchor, and its distance is
 * measured to that anchor.
 */
#include "battle/simulation/ScanManager.h"

#include "base/Find.h"
#include "battle/simulation/Simulation.h"

#include <algorithm>

namespace battle {

void ScanManager::addBuildingToCollisionZone(int thisBuilding, Cell anchor)
{
    sZone& zone = zoneOf(anchor);
    if (zone.size() < kMaxBuildings) zone.push_back({thisBuilding, anchor});
}

// Needs the anchor with which the building was added, because only that zone is searched.
void ScanManager::removeBuildingFromCollisionZone(int thisBuilding, Cell anchor)
{
    eraseFrom(zoneOf(anchor), thisBuilding, &Entry::building);
}

int ScanManager::scanForClosestOBSBuilding(Cell centre, int range) const
{
    int bestSquared = 100'000;
    int result = 0;
    // With the centre at 10 and a range of 5, zones 1 to 3 are searched, which are cells 4 to 15.
    // Clamping keeps the indices within the map.
    const int firstRow = std::max(0, centre.y - range) / kZoneSize;
    const int lastRow = std::min(centre.y + range, kMapSize - 1) / kZoneSize;
    const int firstColumn = std::max(0, centre.x - range) / kZoneSize;
    const int lastColumn = std::min(centre.x + range, kMapSize - 1) / kZoneSize;
    for (int row = firstRow; row <= lastRow; ++row)
        for (int column = firstColumn; column <= lastColumn; ++column)
            for (const Entry& entry : sZones[column + row * kZones]) {
                const int distanceSquared = getDistanceSquared(centre, entry.anchor);
                const bool isSiegeEngine =
                    battleParent.gameMap.getOBSBuildingOnly(entry.anchor.x, entry.anchor.y) == entry.building;
                // At equal distance the first one found wins, so the order of zones and entries
                // affects the result.
                if (distanceSquared >= bestSquared || !isSiegeEngine) continue;
                bestSquared = distanceSquared;
                result = entry.building;
            }
    return result;
}

}
