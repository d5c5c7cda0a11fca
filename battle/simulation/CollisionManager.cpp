/*
 * Files troops into map cells and answers questions about contact, neighbours and range by reading
 * only the cells near a point. A troop is entered under the corners of its square footprint, so it
 * can stand in up to four cells, and adding and removing must use the same position to reach the
 * same cells. A cell has ten slots per team, where 0 marks a free slot, and a count of the
 * occupied ones. Contact tests and neighbour lists look into corner cells, while the searches for
 * targets and triggers walk a square of cells. The cells hold only slots of entityList, so
 * positions are read at the time of the query.
 */
#include "battle/simulation/CollisionManager.h"

#include "base/Find.h"
#include "battle/simulation/Simulation.h"

#include <algorithm>

namespace battle {

CollisionManager::Corners CollisionManager::cornersOf(float mapX, float mapY, float halfSize)
{
    // The conversion cuts towards zero, so a corner just outside the left or top edge still counts
    // as cell 0. At x = 10.2 a troop covers the columns 9 (9.45) and 10 (10.95); at x = 0.2 both
    // -0.55 and 0.95 give column 0.
    const int left = int(mapX - halfSize);
    const int right = int(mapX + halfSize);
    const int top = int(mapY - halfSize);
    const int bottom = int(mapY + halfSize);
    Corners corners;
    const auto add = [&](int x, int y) {
        // Corners beyond the map are dropped, so `count` can be anything from 0 to 4. Entries of
        // `zones` from `count` on are not initialised and must not be read.
        if (onMap(x, y)) corners.zones[corners.count++] = indexOf(x, y);
    };
    add(left, top);
    // Equal columns or rows are skipped, otherwise the troop would take two slots of the same cell
    // and be counted twice.
    if (right != left) add(right, top);
    if (bottom != top) {
        add(left, bottom);
        if (right != left) add(right, bottom);
    }
    return corners;
}

void CollisionManager::addEntityToCollisionMap(int thisEntity, float mapX, float mapY, int team)
{
    const Corners corners = cornersOf(mapX, mapY, kHalfTroopSize);
    for (int i = 0; i < corners.count; ++i) {
        cZone& zone = cZones[corners.zones[i]];
        // `team` must be 1 or 2, as it is shifted down to the index of the two lists.
        auto& list = zone.entityLists[team - 1];
        auto* freeSlot = findIn(list, 0);
        // In a full cell the troop gets no entry and the count stays, but its other corners can
        // still be entered.
        if (!freeSlot) continue;
        *freeSlot = int16_t(thisEntity);
        ++zone.entityCount[team - 1];
    }
}

void CollisionManager::removeEntityFromCollisionMap(int thisEntity, float mapX, float mapY, int team)
{
    const Corners corners = cornersOf(mapX, mapY, kHalfTroopSize);
    for (int i = 0; i < corners.count; ++i) {
        cZone& zone = cZones[corners.zones[i]];
        auto& list = zone.entityLists[team - 1];
        auto* found = findIn(list, thisEntity);
        // The cell may have been full when the troop was added; then there is nothing to take out
        // and the count must not drop.
        if (!found) continue;
        *found = 0;
        --zone.entityCount[team - 1];
    }
}

int CollisionManager::testCollisionMap(float mapX, float mapY, int team) const
{
    const float reach = kHalfTroopSize + kHalfTroopSize;
    const Corners corners = cornersOf(mapX, mapY, kHalfTroopSize);
    for (int i = 0; i < corners.count; ++i) {
        const cZone& zone = cZones[corners.zones[i]];
        // The count ends the loop once all occupied slots have been seen, in spite of gaps: with
        // 5, 0, 7 and a count of 2 it stops after the third slot.
        int numUnvisited = zone.entityCount[team - 1];
        for (int slot = 0; numUnvisited > 0 && slot < kSlots; ++slot) {
            const int thisEntity = zone.entityLists[team - 1][slot];
            if (thisEntity == 0) continue;
            --numUnvisited;
            const entity& troop = battleParent.entityManager.entityList[thisEntity];
            if (getDistanceSquared(mapX, mapY, troop.x, troop.y) <= reach * reach) return thisEntity;
        }
    }
    return 0;
}

std::span<const int> CollisionManager::fillNearbyFriendsList(int thisEntity, float mapX, float mapY, int team,
                                                             float halfSize)
{
    size_t friendCount = 0;
    const float reach = halfSize + halfSize;
    const Corners corners = cornersOf(mapX, mapY, halfSize);
    for (int i = 0; i < corners.count; ++i)
        for (const int neighbour : cZones[corners.zones[i]].entityLists[team - 1]) {
            if (neighbour == 0 || neighbour == thisEntity || friendCount == friendsList.size()) continue;
            const entity& troop = battleParent.entityManager.entityList[neighbour];
            if (getDistanceSquared(mapX, mapY, troop.x, troop.y) > reach * reach) continue;
            // Two troops can share several corner cells, so a friend may turn up more than once.
            if (!contains(std::span(friendsList).first(friendCount), neighbour)) friendsList[friendCount++] = neighbour;
        }
    return std::span(friendsList).first(friendCount);
}

int CollisionManager::closest(Cell centre, int range, int scanTeam, int minRange, int missileFactor) const
{
    const EntityManager& entities = battleParent.entityManager;
    // Also an upper limit: with factor 1, a distance of 316 cells (99,856) can still win, but 317
    // (100,489) can't.
    int bestSquared = 100'000;
    int result = 0;
    for (int y = std::max(0, centre.y - range); y <= std::min(centre.y + range, kMapSize - 1); ++y)
        for (int x = std::max(0, centre.x - range); x <= std::min(centre.x + range, kMapSize - 1); ++x) {
            const cZone& zone = cZones[indexOf(x, y)];
            // Checks as many slots as there are troops, though free slots can lie between them. Troops further back are
            // then missed: recorded battles depend on it.
            for (int slot = 0; slot < zone.entityCount[scanTeam - 1]; ++slot) {
                const int thisEntity = zone.entityLists[scanTeam - 1][slot];
                if (entities.isLinkedEntityDying(thisEntity)) continue;  // also true for a free slot
                if (scanTeam == kAttacker && entities.isEntityInvisible(thisEntity)) continue;
                const entity& troop = entities.entityList[thisEntity];
                const int distanceSquared = getDistanceSquared(centre, cellOf(troop.x, troop.y));
                // Both limits are inclusive and apply to the real distance, before missile troops
                // are weighted.
                if (distanceSquared > range * range || distanceSquared < minRange * minRange) continue;
                const int factor = troop.type == eEntType::Missile ? missileFactor : 1;
                // The factor is squared because the distance is. With factor 2, a missile troop 3
                // cells away counts 36, so another troop at 5 cells (25) is preferred.
                const int weightedSquared = distanceSquared * factor * factor;
                // On a tie the troop found first stays, that is the one in the upper row, then
                // further left.
                if (weightedSquared >= bestSquared) continue;
                bestSquared = weightedSquared;
                result = thisEntity;
            }
        }
    return result;
}

int CollisionManager::scanForClosestEntity(Cell centre, int range, int scanTeam, int minRange) const
{
    return closest(centre, range, scanTeam, minRange, /*missileFactor=*/1);
}

int CollisionManager::scanForClosestEntityPreferMissile(Cell centre, int range, int scanTeam, int minRange) const
{
    // In spite of the function's name, missile troops count as twice as far away: recorded battles depend on it.
    return closest(centre, range, scanTeam, minRange, /*missileFactor=*/2);
}

bool CollisionManager::scanForTriggerEntity(float mapX, float mapY, float range, int scanTeam) const
{
    const EntityManager& entities = battleParent.entityManager;
    const Cell centre = cellOf(mapX, mapY);
    const int reach = int(range + 0.99f);  // rounded up
    for (int y = std::max(0, centre.y - reach); y <= std::min(centre.y + reach, kMapSize - 1); ++y)
        for (int x = std::max(0, centre.x - reach); x <= std::min(centre.x + reach, kMapSize - 1); ++x) {
            const cZone& zone = cZones[indexOf(x, y)];
            for (int slot = 0; slot < zone.entityCount[scanTeam - 1]; ++slot) {
                const int thisEntity = zone.entityLists[scanTeam - 1][slot];
                if (entities.isLinkedEntityDying(thisEntity)) continue;  // also true for a free slot
                const entity& troop = entities.entityList[thisEntity];
                // Measures from the exact position, not from cell to cell as closest() does, and
                // also accepts invisible attackers.
                if (getDistanceSquared(mapX, mapY, troop.x, troop.y) <= range * range) return true;
            }
        }
    return false;
}

}
