// Selects the building that a troop attacks, which needs a free cell beside it. Of several at the same distance the
// first is taken.

#include "base/Find.h"
#include "battle/simulation/Simulation.h"

#include <algorithm>
#include <array>

namespace battle {
namespace {

/// Keeps the nearest of the buildings offered to it.
struct Nearest {
    const GameMap& map;
    Cell from;
    BuildingManager::Target found{0, {}, 100'000'000};

    /// A building with a `weight` of 2 counts as twice as far away.
    void offer(int thisBuilding, const building& structure, int weight)
    {
        const int distanceSquared = getDistanceSquared(from, {structure.x, structure.y}, weight);
        if (distanceSquared >= found.distanceSquared) return;
        if (const auto claim = map.getFreeAttackerClaimSpotAroundBuilding({structure.x, structure.y}))
            found = {thisBuilding, *claim, distanceSquared};
    }
};

}

/// Prefers towers, unless another building is less than half as far away.
BuildingManager::Target BuildingManager::findClosestBuildingTargetForSappers(Cell from) const
{
    Nearest nearest{battleParent.gameMap, from};
    for (int thisBuilding = 1; thisBuilding < maxBuildings; ++thisBuilding) {
        const building& structure = buildingList[thisBuilding];
        const bool isTower = structure.type == eBuildings::tower || structure.type == eBuildings::firetower;
        if (structure.isAlive) nearest.offer(thisBuilding, structure, isTower ? 1 : 2);
    }
    return nearest.found;
}

/// Finds the nearest siege engine.
BuildingManager::Target BuildingManager::findClosestBuildingTargetOBS(Cell from) const
{
    Nearest nearest{battleParent.gameMap, from};
    for (int thisBuilding = 1; thisBuilding < maxBuildings; ++thisBuilding)
        if (const building& structure = buildingList[thisBuilding]; structure.isAlive && structure.obs)
            nearest.offer(thisBuilding, structure, 1);
    return nearest.found;
}

/// Finds the nearest siege engine or firepot that cavalry can reach. Cavalry sets firepots off.
BuildingManager::Target BuildingManager::findClosestBuildingTargetOBSCavalry(Cell from,
                                                                             std::span<const int> reachable) const
{
    Nearest nearest{battleParent.gameMap, from};
    for (const int thisBuilding : reachable) {
        const building& structure = buildingList[thisBuilding];
        if (structure.isAlive && (structure.obs || structure.type == eBuildings::firepot))
            nearest.offer(thisBuilding, structure, 1);
    }
    return nearest.found;
}

// Row 0 is skipped here and below, because recorded battles depend on it.
int BuildingManager::findCloseBuilding(Cell centre, bool obsOnly) const
{
    constexpr int kReach = 3;  // cells
    constexpr int kCellsInReach = (2 * kReach + 1) * (2 * kReach + 1);
    std::array<int, kCellsInReach> seen;  // buildings already found, of which further cells are ignored
    size_t numSeen = 0;
    int bestSquared = 10'000;
    int result = 0;
    for (int y = std::max(1, centre.y - kReach); y <= std::min(centre.y + kReach, kMapSize - 1); ++y)
        for (int x = std::max(0, centre.x - kReach); x <= std::min(centre.x + kReach, kMapSize - 1); ++x) {
            const int distanceSquared = getDistanceSquared(centre, {x, y});
            if (distanceSquared > kReach * kReach) continue;
            const int found =
                obsOnly ? battleParent.gameMap.getOBSBuildingOnly(x, y) : battleParent.gameMap.getBuilding(x, y);
            if (found == 0 || buildingList[found].shooter == 0) continue;
            if (contains(std::span(seen).first(numSeen), found)) continue;
            seen[numSeen++] = found;
            if (distanceSquared >= bestSquared) continue;
            bestSquared = distanceSquared;
            result = found;
        }
    return result;
}

bool BuildingManager::isTouchingBuilding(Cell centre, int thisBuilding) const
{
    for (int y = std::max(1, centre.y - 1); y <= std::min(centre.y + 1, kMapSize - 1); ++y)
        for (int x = std::max(0, centre.x - 1); x <= std::min(centre.x + 1, kMapSize - 1); ++x)
            if (battleParent.gameMap.getBuilding(x, y) == thisBuilding) return true;
    return false;
}

}
