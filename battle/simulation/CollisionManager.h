#pragma once

#include "battle/simulation/Geometry.h"

#include <array>
#include <span>
#include <vector>

namespace battle {

/// Knows for each cell which troops have a corner of their footprint there, so that contacts and neighbours are found
/// without asking everybody.
class CollisionManager {
public:
    static constexpr float kTroopSize = 0.75f;  // half an edge

    explicit CollisionManager(Simulation& battle) : battleParent(battle), cZones(kMapCells) {}

    void addEntityToCollisionMap(int thisEntity, float mapX, float mapY, int team);
    /// With the position at which it was added.
    void removeEntityFromCollisionMap(int thisEntity, float mapX, float mapY, int team);

    /// The first troop of a team that touches one that stands here, or 0.
    int testCollisionMap(float mapX, float mapY, int team) const;

    /// The friends that crowd a troop, each once; good until the next call.
    std::span<const int> fillNearbyFriendsList(int thisEntity, float mapX, float mapY, int team, float size);

    /// The nearest troop of a team that is neither too far nor too close, or 0.
    int scanForClosestEntity(Cell centre, int range, int scanTeam, int minRange) const;
    /// For archers; a missile troop only wins if others are more than twice as far.
    int scanForClosestEntityPreferMissile(Cell centre, int range, int scanTeam, int minRange) const;
    /// Has anybody of a team come near a trap?
    bool scanForTriggerEntity(float mapX, float mapY, float range, int scanTeam) const;

private:
    static constexpr int kSlots = 10;  // an eleventh troop on a cell is overlooked there

    struct cZone {
        std::array<std::array<int16_t, kSlots>, 2> entityLists{};  // by team, 0 = free
        std::array<int16_t, 2> entityCount{};
    };

    struct Corners {
        std::array<int, 4> zones;
        int count = 0;
    };
    static Corners cornersOf(float mapX, float mapY, float size);
    int closest(Cell centre, int range, int scanTeam, int minRange, int missileFactor) const;

    Simulation& battleParent;
    std::vector<cZone> cZones;
    std::array<int, 19> friendsList{};
};

}
