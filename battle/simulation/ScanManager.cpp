#include "battle/simulation/ScanManager.h"

#include "battle/simulation/Simulation.h"

#include <algorithm>

namespace battle {

void ScanManager::addBuildingToCollisionZone(int thisBuilding, Cell anchor)
{
    sZone& zone = zoneOf(anchor);
    if (zone.size() < kMaxBuildings) zone.push_back({thisBuilding, anchor});
}

void ScanManager::removeBuildingFromCollisionZone(int thisBuilding, Cell anchor)
{
    std::erase_if(zoneOf(anchor), [&](const Entry& entry) { return entry.building == thisBuilding; });
}

int ScanManager::scanForClosestOBSBuilding(Cell centre, int range) const
{
    int best = 100'000;
    int result = 0;
    for (int row = std::max(centre.y - range, 0) / kZoneSize;
         row <= std::min(centre.y + range, kMapSize - 1) / kZoneSize; ++row)
        for (int column = std::max(centre.x - range, 0) / kZoneSize;
             column <= std::min(centre.x + range, kMapSize - 1) / kZoneSize; ++column)
            for (const Entry& entry : sZones[column + row * kZones]) {
                const int distance = getDistanceSquared(centre, entry.anchor);
                const int engine = battleParent.gameMap.getOBSBuildingOnly(entry.anchor.x, entry.anchor.y);
                if (distance >= best || engine != entry.building) continue;
                best = distance;
                result = entry.building;
            }
    return result;
}

}
