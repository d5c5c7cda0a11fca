#pragma once

#include "battle/simulation/Geometry.h"

#include <array>
#include <vector>

namespace battle {

/// The points of a route in walking order, without the start.
struct Waypoints {
    static constexpr int kMax = 20;

    std::array<Cell, kMax> cells;
    int count = 0;
};

/// The obstacles that a troop respects.
struct PathRules {
    bool onlyRouteThruOBS = false;     // can only break through siege engines
    bool respectAllBuildings = false;  // goes around all buildings, because it follows an order to move

    /// Troops with one of these rules don't move diagonally past the corner of a blocked cell.
    bool avoidsCorners() const { return onlyRouteThruOBS || respectAllBuildings; }
};

/// Finds routes: a straight line if it is free, otherwise a breadth-first search whose route is then shortened. The
/// order of neighbours and the end from which a line is tested determine which of several routes is taken, so they must
/// not change.
class PathManager {
public:
    explicit PathManager(Simulation& battle) : battleParent(battle) {}

    /// Returns false if there is no route. If a route has too many points, it returns true without any points.
    bool getWayToTarget(Cell start, Cell destination, Waypoints& waypoints, PathRules rules);

    /// Finds the enemies and buildings that cavalry can reach, nearest first. `entityMap` contains the slot of the
    /// enemy on each cell, or 0.
    void cavalrySpread(Cell start, const std::array<int16_t, kMapCells>& entityMap, std::vector<int>& entities,
                       std::vector<int>& buildings);

    int currentPathingPlayer = -1;  // the side whose buildings block the route; -1 = both sides

private:
    static constexpr int kMaxSnakepoints = 100;

    bool isPathable(int mapX, int mapY, PathRules rules) const;
    bool isPathableCavalrySpread(int mapX, int mapY) const;
    bool testMoveLOS(Cell from, Cell to, PathRules rules) const;
    bool testMovePathFull(Cell start, Cell destination, PathRules rules);
    bool createSnakepointsFromSnake(Cell start, Cell destination, PathRules rules);
    void removeSnakeDeadSpots(PathRules rules);
    void getWaypointsFromSnakepoints(Waypoints& waypoints) const;

    void startSpread(Cell start);
    bool isInSpread(Cell cell) const { return spreadIDLayer[indexOf(cell)] == spreadID; }
    void addToSpread(Cell cell, int value);

    Simulation& battleParent;
    int destinationBuilding = 0;  // the building at the destination never blocks the route

    // The search gives each cell a value: 1 at the start, one more with each step, or kImpassable. A value is only
    // valid if the cell's ID is that of the present search, so nothing has to be cleared between searches.
    std::array<int16_t, kMapCells> spreadLayer{};
    std::array<int32_t, kMapCells> spreadIDLayer{};
    int spreadID = 1;
    // The reached cells, up to nodeEnd. The neighbours of those from nodeStart on haven't been searched yet.
    std::array<Cell, kMapCells> nodeList;
    int nodeStart = 0;
    int nodeEnd = 0;

    // The snake is the route that the search has found, cell by cell. Its points are both ends and the turns between
    // them, beginning with the destination.
    std::vector<Cell> snakepoints;
};

}
