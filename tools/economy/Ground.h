#pragma once

#include "tools/economy/Seat.h"

#include <set>

/// Where a player puts a building, and the road that leads there.
class Ground {
public:
    explicit Ground(Seat& seat);

    /// The best place; its road is laid. `movedBuildingID` = a house that takes up more room than it had,
    /// or a service that shall reach more houses.
    std::optional<IPoint> prepare(buildingTypes type, int movedBuildingID = 0);
    /// Services are for these houses first.
    void favour(std::set<int> houses) { m_favoured = std::move(houses); }
    /// What has to go so that a building finds a place.
    std::vector<Building> findWhatIsInTheWay(buildingTypes type, int movedBuildingID);
    /// That the last road would have taken, had there been enough.
    int missingStone() const { return m_missingStone; }
    /// Scrub that is in the way, the nearest first.
    std::optional<IPoint> findScrub() const;
    int countFreeTiles() const;

private:
    struct Site {
        IPoint at;
        std::vector<IPoint> road;
        double worth;
    };
    void spreadRoads();
    std::optional<Site> findSite(buildingTypes type, int movedBuildingID);
    int rateReach(buildingTypes type, IPoint at) const;
    double worthOf(buildingTypes type, IPoint at, int newRoads) const;
    std::vector<IPoint> traceRoad(IPoint from) const;

    Seat& m_seat;
    std::vector<IPoint> m_tiles;  // his suburb
    IPoint m_heart;               // around which the houses stand
    std::vector<int> m_distance;  // new road tiles up to here
    std::vector<IPoint> m_before;
    std::vector<Building> m_houses;
    std::set<int> m_favoured;
    int m_serviceRange = 0, m_missingStone = 0;
};
