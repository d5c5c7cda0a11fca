#pragma once

#include "battle/simulation/Geometry.h"

#include <array>
#include <span>
#include <vector>

namespace battle {

/// Stores for each cell the troops that have a corner of their footprint in it, to find contacts and neighbours
/// quickly.
class CollisionManager {
public:
    static constexpr float kHalfTroopSize = 0.75f;  // half of the edge length

    explicit CollisionManager(Simulation& battle) : battleParent(battle), cZones(kMapCells) {}

    void addEntityToCollisionMap(int thisEntity, float mapX, float mapY, int team);
    /// The position must be the one at which the troop was added.
    void removeEntityFromCollisionMap(int thisEntity, float mapX, float mapY, int team);

    /// Returns the first troop of `team` that a troop at this position would touch, or 0.
    int testCollisionMap(float mapX, float mapY, int team) const;

    /// Returns the troop's friends that are closer than twice `halfSize`, without duplicates. The result is valid until
    /// the next call.
    std::span<const int> fillNearbyFriendsList(int thisEntity, float mapX, float mapY, int team, float halfSize);

    /// Returns the nearest troop of a team within both limits of the distance, or 0.
    int scanForClosestEntity(Cell centre, int range, int scanTeam, int minRange) const;
    /// For archers. In spite of the name, missile troops are only selected if others are more than twice as far away.
    int scanForClosestEntityPreferMissile(Cell centre, int range, int scanTeam, int minRange) const;
    /// Returns whether a troop of a team is close enough to trigger a trap.
    bool scanForTriggerEntity(float mapX, float mapY, float range, int scanTeam) const;

private:
    static constexpr int kSlots = 10;  // further troops in a cell aren't found

    /// The troops of one cell.
    struct cZone {
        std::array<std::array<int16_t, kSlots>, 2> entityLists{};  // by team, 0 = free
        std::array<int16_t, 2> entityCount{};
    };

    /// The cells in which the corners of a troop's footprint lie.
    struct Corners {
        std::array<int, 4> zones;  // indexes of cZones
        int count = 0;
    };
    static Corners cornersOf(float mapX, float mapY, float halfSize);
    /// Returns the nearest troop, or 0. Missile troops count as `missileFactor` times as far away.
    int closest(Cell centre, int range, int scanTeam, int minRange, int missileFactor) const;

    Simulation& battleParent;
    std::vector<cZone> cZones;
    std::array<int, 19> friendsList{};  // further friends are ignored
};

}
