#pragma once

#include "tools/economy/SimulatedPlayer.h"

#include <set>

/// Chooses where to place buildings, and lays the roads to them.
class Ground {
public:
    explicit Ground(SimulatedPlayer& player);

    /// Returns the best place after laying its road. `movedBuildingID`: the existing building to move, such as a house
    /// that needs more room or a service that can reach more houses from elsewhere.
    std::optional<IPoint> prepare(buildingTypes type, int movedBuildingID = 0);
    /// Sets the houses that services should reach first.
    void favour(std::set<int> houses) { m_favoured = std::move(houses); }
    /// Returns the buildings to remove so that a new one has a place. Only producers and services make way.
    std::vector<Building> findObstacles(buildingTypes type, int movedBuildingID);
    /// Returns the price of the road that prepare() couldn't lay, or 0.
    int stoneForMissingRoad() const { return m_stoneForMissingRoad; }
    /// Returns the scrub nearest to the middle of the houses.
    std::optional<IPoint> findScrub() const;
    int countFreeTiles() const;

private:
    struct Site {
        IPoint position;
        std::vector<IPoint> road;
        double worth;
    };
    void findRoads();
    std::optional<Site> findSite(buildingTypes type, int movedBuildingID);
    int rateReach(buildingTypes type, IPoint position) const;
    double worthOf(buildingTypes type, IPoint position, int newRoads) const;
    std::vector<IPoint> traceRoad(IPoint from) const;

    SimulatedPlayer& m_player;
    std::vector<IPoint> m_tiles;         // tiles of the player's suburb
    IPoint m_houseCentre;                // the houses are built around this tile
    std::vector<int> m_newRoads;         // number of new road tiles needed to reach each tile
    std::vector<IPoint> m_previousTile;  // the tile before each one, on the way from the forum
    std::vector<Building> m_houses;
    std::set<int> m_favoured;
    int m_stoneForMissingRoad = 0;
};
