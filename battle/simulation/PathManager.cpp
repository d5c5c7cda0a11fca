#include "battle/simulation/PathManager.h"

#include "base/Find.h"
#include "battle/simulation/Simulation.h"

#include <algorithm>

namespace battle {
namespace {

constexpr int kImpassable = -999;

constexpr int signOf(int value) { return (value > 0) - (value < 0); }

}

bool PathManager::isPathable(int mapX, int mapY, PathRules rules) const
{
    if (!onMap(mapX, mapY)) return false;
    const GameMap& map = battleParent.gameMap;
    if (map.isRockLogic(mapX, mapY)) return false;

    const int thisBuilding = map.getBuilding(mapX, mapY);
    if (thisBuilding == 0 || thisBuilding == destinationBuilding) return true;
    if (isTrap(battleParent.buildingManager.getBuildingType(thisBuilding))) return true;
    if (rules.respectAllBuildings || currentPathingPlayer == -1) return false;
    // Some troops can only break through siege engines, which are called OBS.
    if (rules.onlyRouteThruOBS && map.getLogic(mapX, mapY) == Ground::Building) return false;
    // Troops break through the enemy's buildings.
    return battleParent.buildingManager.getBuildingPlayer(thisBuilding) != currentPathingPlayer;
}

/// For cavalrySpread(), the search for enemies and buildings that cavalry can reach. Siege engines are among its
/// targets, so they don't block it.
bool PathManager::isPathableCavalrySpread(int mapX, int mapY) const
{
    const GameMap& map = battleParent.gameMap;
    if (map.getLogic(mapX, mapY) != Ground::Building) return !map.isRockLogic(mapX, mapY);
    return isTrap(battleParent.buildingManager.getBuildingType(map.getBuilding(mapX, mapY)));
}

/// Checks the line cell by cell, including both ends. The reverse direction can cross other cells.
bool PathManager::testMoveLOS(Cell from, Cell to, PathRules rules) const
{
    const int dx = to.x - from.x;
    const int dy = to.y - from.y;
    const int stepX = signOf(dx);
    const int stepY = signOf(dy);
    const bool isFlat = std::abs(dx) > std::abs(dy);
    const int longSide = isFlat ? std::abs(dx) : std::abs(dy);
    const int shortSide = isFlat ? std::abs(dy) : std::abs(dx);

    Cell cell = from;
    int error = longSide / 2;
    for (int i = 0; i <= longSide; ++i) {
        if (!isPathable(cell.x, cell.y, rules)) return false;
        error += shortSide;
        const bool isDiagonal = error >= longSide;
        if (isDiagonal) error -= longSide;
        // Also checks the step after the destination, because recorded battles depend on it.
        if (isDiagonal && rules.avoidsCorners() && dx != 0 && dy != 0 &&
            !(isPathable(cell.x + stepX, cell.y, rules) && isPathable(cell.x, cell.y + stepY, rules)))
            return false;
        if (isDiagonal || isFlat) cell.x += stepX;
        if (isDiagonal || !isFlat) cell.y += stepY;
    }
    return true;
}

void PathManager::startSpread(Cell start)
{
    constexpr int kHighestID = 1'000'000;
    if (spreadID >= kHighestID) {
        spreadID = 1;
        spreadIDLayer.fill(0);
    }
    ++spreadID;
    nodeStart = nodeEnd = 0;
    addToSpread(start, 1);
}

void PathManager::addToSpread(Cell cell, int value)
{
    spreadIDLayer[indexOf(cell)] = spreadID;
    spreadLayer[indexOf(cell)] = int16_t(value);
    if (value != kImpassable) nodeList[nodeEnd++] = cell;
}

bool PathManager::testMovePathFull(Cell start, Cell destination, PathRules rules)
{
    const auto steps = rules.avoidsCorners() ? kStraightSteps : std::span(kSteps);
    startSpread(start);
    while (nodeStart < nodeEnd) {
        const Cell cell = nodeList[nodeStart++];
        const int value = spreadLayer[indexOf(cell)] + 1;
        for (const Cell step : steps) {
            const Cell next = cell + step;
            if (next == destination) {  // the destination itself can be impassable
                addToSpread(next, value);
                return true;
            }
            if (!onMap(next) || isInSpread(next)) continue;
            addToSpread(next, isPathable(next.x, next.y, rules) ? value : kImpassable);
        }
    }
    return false;
}

/// The snake is the route that the search has found, cell by cell. Follows it back from the destination to the start,
/// and keeps the cells where it has to turn.
bool PathManager::createSnakepointsFromSnake(Cell start, Cell destination, PathRules rules)
{
    snakepoints.assign(1, destination);
    Cell cell = destination;
    Cell lastPoint = destination;
    for (int value = spreadLayer[indexOf(destination)]; value >= 2; --value) {
        const auto isBefore = [&](Cell step) {
            const Cell next = cell + step;
            return onMap(next) && isInSpread(next) && spreadLayer[indexOf(next)] == value - 1;
        };
        const auto* step = findWhere(kSteps, isBefore);
        if (!step) return false;

        const Cell next = cell + *step;
        if (!testMoveLOS(next, lastPoint, rules)) {
            if (snakepoints.size() >= kMaxSnakepoints - 1) return false;
            snakepoints.push_back(cell);
            lastPoint = cell;
        }
        if (testMoveLOS(lastPoint, start, rules)) break;
        cell = next;
    }
    snakepoints.push_back(start);
    return true;
}

/// Removes turning points that a straight line can skip. Each point is followed by the farthest one visible from it,
/// even if points in between are hidden.
void PathManager::removeSnakeDeadSpots(PathRules rules)
{
    if (snakepoints.size() < 4) return;  // both ends and a single turn, which is always needed
    std::vector<Cell> kept{snakepoints[0]};
    for (size_t point = 0; point + 1 < snakepoints.size();) {
        size_t farthest = point + 1;
        for (size_t further = point + 2; further < snakepoints.size(); ++further)
            if (testMoveLOS(snakepoints[point], snakepoints[further], rules)) farthest = further;
        kept.push_back(snakepoints[farthest]);
        point = farthest;
    }
    snakepoints = std::move(kept);
}

void PathManager::getWaypointsFromSnakepoints(Waypoints& waypoints) const
{
    const int count = int(snakepoints.size()) - 1;
    if (count > Waypoints::kMax) return;
    waypoints.count = count;
    for (int i = 0; i < count; ++i) waypoints.cells[i] = snakepoints[count - 1 - i];
}

bool PathManager::getWayToTarget(Cell start, Cell destination, Waypoints& waypoints, PathRules rules)
{
    destinationBuilding = battleParent.gameMap.getBuilding(destination.x, destination.y);
    waypoints.count = 0;
    if (testMoveLOS(start, destination, rules)) snakepoints = {destination, start};
    else if (testMovePathFull(start, destination, rules) && createSnakepointsFromSnake(start, destination, rules))
        removeSnakeDeadSpots(rules);
    else return false;
    getWaypointsFromSnakepoints(waypoints);
    return true;
}

void PathManager::cavalrySpread(Cell start, const std::array<int16_t, kMapCells>& entityMap, std::vector<int>& entities,
                                std::vector<int>& buildings)
{
    if (!isPathable(start.x, start.y, {.respectAllBuildings = true})) return;
    const GameMap& map = battleParent.gameMap;
    const BuildingManager& allBuildings = battleParent.buildingManager;
    startSpread(start);
    while (nodeStart < nodeEnd) {
        const Cell cell = nodeList[nodeStart++];
        const int value = spreadLayer[indexOf(cell)] + 1;
        for (const Cell step : kStraightSteps) {
            const Cell next = cell + step;
            if (!onMap(next) || isInSpread(next)) continue;
            const bool isPassable = isPathableCavalrySpread(next.x, next.y);
            addToSpread(next, isPassable ? value : kImpassable);
            if (!isPassable) continue;

            const int thisBuilding = map.getBuilding(next.x, next.y);
            const Ground ground = map.getLogic(next.x, next.y);
            const bool isTarget =
                thisBuilding > 0 &&
                ((ground == Ground::Building && allBuildings.isBuildingUntriggeredFirepot(thisBuilding)) ||
                 (ground == Ground::SiegeEngine && allBuildings.isBuildingAlive(thisBuilding)));
            if (isTarget) addOnce(buildings, thisBuilding);
            if (const int enemy = entityMap[indexOf(next)]; enemy > 0) entities.push_back(enemy);
        }
    }
}

}
