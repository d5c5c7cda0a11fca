#pragma once

#include "battle/simulation/Geometry.h"

#include <array>
#include <vector>

namespace battle {

/// The points of a way in walking order, without the start.
struct Waypoints {
    static constexpr int kMax = 20;

    std::array<Cell, kMax> cells;
    int count = 0;
};

/// What a troop walks through.
struct PathRules {
    bool onlyRouteThruOBS = false;     // cannot break buildings other than siege engines
    bool respectAllBuildings = false;  // goes round all of them: it has orders to be somewhere

    /// Such troops do not squeeze between two corners.
    bool careful() const { return onlyRouteThruOBS || respectAllBuildings; }
};

/// Finds the way across the map: straight if that is free, else by a flood from the start whose way back is pulled
/// tight. The order of neighbours and the direction of every test decide which of several ways a troop takes.
class PathManager {
public:
    explicit PathManager(Simulation& battle) : battleParent(battle) {}

    /// False when there is no way. A way of more points than fit is none, but true.
    bool getWayToTarget(Cell start, Cell destination, Waypoints& waypoints, PathRules rules);

    /// The enemies and buildings that cavalry can reach, nearest first. `entityMap` has an enemy's slot for each cell.
    void cavalrySpread(Cell start, const std::array<int16_t, kMapCells>& entityMap, std::vector<int>& entities,
                       std::vector<int>& buildings);

    int currentPathingPlayer = -1;  // whose buildings block the way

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
    int destinationBuilding = 0;  // the one that is walked to never blocks

    // A cell's value holds only while its id is that of the spread: nothing is cleared between two searches.
    std::array<int16_t, kMapCells> spreadLayer{};
    std::array<int32_t, kMapCells> spreadIDLayer{};
    int spreadID = 1;
    std::array<Cell, kMapCells> nodeList;
    int nodeStart = 0;
    int nodeEnd = 0;

    std::vector<Cell> snakepoints;  // turning points from the destination back to the start
};

}
