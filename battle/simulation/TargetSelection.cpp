// Selects the targets of troops. All searches go through the slots in order, and the first of several equally near
// enemies is taken.

#include "battle/simulation/Simulation.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr int kNoDistance = 10'000;

// Below this distance, in cells, an enemy with a free cell beside it is chosen even if one without is nearer. Recorded
// battles depend on both numbers.
constexpr int kCloseForInfantry = 4;
constexpr int kCloseForOthers = 16;  // archers, velites and cavalry

}

/// Searches for the nearest enemy with a free cell beside it. If an enemy offered later is nearer but has no free cell,
/// choice() decides between the two.
class EntityManager::ClaimSearch {
public:
    ClaimSearch(const GameMap& map, Cell from, bool respectWalls)
        : m_map(map),
          m_from(from),
          m_respectWalls(respectWalls)
    {
    }

    void offer(int thisEntity, Cell cell)
    {
        const int distanceSquared = getDistanceSquared(m_from, cell);
        if (distanceSquared >= m_bestSquared) return;
        m_last = thisEntity;
        m_lastCell = cell;
        if (const auto claim = m_map.getFreeAttackerClaimSpot(cell, m_respectWalls)) {
            m_found = {thisEntity, claim};
            m_foundCell = cell;
            m_bestSquared = distanceSquared;
        }
    }

    bool found() const { return m_found.target > 0; }
    int bestSquared() const { return m_bestSquared; }
    /// In whole cells; kNoDistance if no enemy was found.
    int distance() const { return found() ? int(std::sqrt(double(m_bestSquared))) : kNoDistance; }

    /// `isClose`: the enemy found is so near that no other one is considered.
    Choice choice(bool isClose) const
    {
        if (!found()) return {m_last, std::nullopt};
        if (isClose || m_lastCell == m_foundCell) return m_found;
        // The last enemy is nearer than the one found, but has no free cell. If both stand together, the troop can just
        // as well move to the one found.
        const int betweenEnemies = getDistanceSquared(m_lastCell, m_foundCell);
        const bool standTogether = betweenEnemies < getDistanceSquared(m_from, m_lastCell);
        return standTogether ? m_found : Choice{m_last, std::nullopt};
    }

private:
    const GameMap& m_map;
    Cell m_from;
    bool m_respectWalls;
    int m_bestSquared = 100'000'000;
    Choice m_found;
    Cell m_foundCell;
    int m_last = 0;  // the last enemy that was nearer than the one found before, with or without a free cell
    Cell m_lastCell;
};

EntityManager::Choice EntityManager::findClosestAttackerTarget(Cell from, int enemyPlayer) const
{
    ClaimSearch search(battleParent.gameMap, from, /*respectWalls=*/false);
    for (int i = 1; i < maxEntities; ++i)
        if (isCandidate(i, enemyPlayer)) search.offer(i, cellOf(entityList[i].x, entityList[i].y));
    return search.choice(search.bestSquared() < kCloseForInfantry * kCloseForInfantry);
}

/// For archers. They prefer missile troops that are less than twice as far away as others.
EntityManager::Choice EntityManager::findClosestAttackerTargetPreferMissile(Cell from, int enemyPlayer) const
{
    ClaimSearch missiles(battleParent.gameMap, from, /*respectWalls=*/false);
    ClaimSearch others(battleParent.gameMap, from, /*respectWalls=*/false);
    for (int i = 1; i < maxEntities; ++i)
        if (isCandidate(i, enemyPlayer))
            (entityList[i].type == eEntType::Missile ? missiles : others)
                .offer(i, cellOf(entityList[i].x, entityList[i].y));
    const bool takesMissile = missiles.found() && (!others.found() || missiles.distance() < 2 * others.distance());
    const ClaimSearch& preferred = takesMissile ? missiles : others;
    return preferred.choice(preferred.distance() < kCloseForOthers);
}

/// Fills the cached lists and returns whether cavalry can reach any target. Only the first search of a tick is made:
/// all cavalry uses its result, wherever it stands.
bool EntityManager::findReachableForCavalry(Cell from, int enemyPlayer)
{
    const int tick = battleParent.director.gameTick;
    if (lastCavFailSpreadTick == tick) return false;
    if (lastCavSuccessSpreadTick == tick) return true;

    std::array<int16_t, kMapCells> entityMap{};
    for (int i = 1; i < maxEntities; ++i)
        if (isCandidate(i, enemyPlayer)) entityMap[indexOf(cellOf(entityList[i].x, entityList[i].y))] = int16_t(i);
    cachedReachableEntities.clear();
    cachedReachableBuildings.clear();
    battleParent.pathManager.cavalrySpread(from, entityMap, cachedReachableEntities, cachedReachableBuildings);
    const bool hasTargets = !cachedReachableEntities.empty() || !cachedReachableBuildings.empty();
    if (hasTargets) lastCavSuccessSpreadTick = tick;
    else lastCavFailSpreadTick = tick;
    return hasTargets;
}

/// For cavalry and velites, which also attack siege engines. Cavalry only considers targets that it can reach. Light
/// cavalry prefers missile troops, heavy cavalry prefers others, and velites take the nearest enemy. If a siege engine
/// is the best target, sends the troop there at once and returns -1.
EntityManager::Choice EntityManager::findClosestAttackerTargetIncludingOBS(int thisEntity, int enemyPlayer)
{
    entity& self = entityList[thisEntity];
    const Cell from = cellOf(self.x, self.y);
    const bool isCavalry = self.type == eEntType::Cavalry;
    const bool isHeavyCavalry = self.subType == eTroopType::romanHeavyCav;
    if (isCavalry && !findReachableForCavalry(from, enemyPlayer)) return {};

    ClaimSearch missiles(battleParent.gameMap, from, /*respectWalls=*/isCavalry);
    ClaimSearch others(battleParent.gameMap, from, /*respectWalls=*/isCavalry);
    const auto offer = [&](int i) {
        if (!isCandidate(i, enemyPlayer)) return;
        (entityList[i].type == eEntType::Missile ? missiles : others)
            .offer(i, cellOf(entityList[i].x, entityList[i].y));
    };
    if (isCavalry)
        for (const int i : cachedReachableEntities) offer(i);
    else
        for (int i = 1; i < maxEntities; ++i) offer(i);

    BuildingManager& buildings = battleParent.buildingManager;
    const auto engine = isCavalry ? buildings.findClosestBuildingTargetOBSCavalry(from, cachedReachableBuildings)
                                  : buildings.findClosestBuildingTargetOBS(from);
    if (engine.building > 0) {
        // Cavalry compares the engine with the troops that it prefers, if there are any, and velites with the nearest.
        int troopDistance = std::min(missiles.distance(), others.distance());
        if (isHeavyCavalry && others.found()) troopDistance = others.distance();
        if (isCavalry && !isHeavyCavalry && missiles.found()) troopDistance = missiles.distance();
        const int engineDistance = int(std::sqrt(double(engine.distanceSquared)));
        if ((!missiles.found() && !others.found()) || engineDistance < 2 * troopDistance) {
            self.targetBuilding = engine.building;
            self.targetBuildingID = buildings.getBuildingId(engine.building);
            setEntityDestination(thisEntity, engine.claim);  // stays set, so the next tick plans the route again
            enterState(self, eStates::moveFreely);
            self.claim = engine.claim;
            battleParent.gameMap.setAttackerClaim(engine.claim);
            sendEntitySomewhere(thisEntity, {.initialMove = true});
            return {-1, std::nullopt};  // already on the way to a building
        }
    }

    bool takesMissile = missiles.found();
    if (missiles.found() && others.found()) {
        if (!isCavalry) takesMissile = missiles.distance() < others.distance();
        else if (isHeavyCavalry) takesMissile = 2 * missiles.distance() < others.distance();
        else takesMissile = missiles.distance() < 2 * others.distance();
    }
    const ClaimSearch& preferred = takesMissile ? missiles : others;
    return preferred.choice(preferred.distance() < kCloseForOthers);
}

int EntityManager::findClosestAttackerTargetF(float mapX, float mapY, float maxDist, int enemyPlayer) const
{
    float bestSquared = 1e8f;
    int result = 0;
    for (int i = 1; i < maxEntities; ++i) {
        if (!isCandidate(i, enemyPlayer)) continue;
        const float distanceSquared = getDistanceSquared(mapX, mapY, entityList[i].x, entityList[i].y);
        if (distanceSquared > maxDist * maxDist || distanceSquared >= bestSquared) continue;
        bestSquared = distanceSquared;
        result = i;
    }
    return result;
}

/// Light cavalry avoids legionaries and heavy cavalry; heavy cavalry prefers them.
EntityManager::Choice EntityManager::findClosestDefenderTarget(const entity& self, int enemyPlayer) const
{
    if (self.type == eEntType::Sapper) return {};
    const Cell from = cellOf(self.x, self.y);
    const auto isHeavy = [](eTroopType type) {
        return type == eTroopType::romanHeavyCav || type == eTroopType::romanlegionary;
    };
    constexpr int kDislikeFactor = 10;  // of the distance
    int bestSquared = 100 * 100;        // enemies count within 100 cells, disliked ones within 10
    Choice choice;
    for (int i = 1; i < maxEntities; ++i) {
        if (!isCandidate(i, enemyPlayer) || isEntityInvisible(i)) continue;
        const entity& enemy = entityList[i];
        const Cell cell = cellOf(enemy.x, enemy.y);
        const bool isDisliked = self.type == eEntType::Cavalry && isHeavy(enemy.subType) != isHeavy(self.subType);
        const int distanceSquared = getDistanceSquared(from, cell, isDisliked ? kDislikeFactor : 1);
        if (distanceSquared >= bestSquared) continue;
        const auto claim = battleParent.gameMap.getFreeDefenderClaimSpot(cell);
        if (!claim) continue;
        choice = {i, claim};
        bestSquared = distanceSquared;
    }
    return choice;
}

}
