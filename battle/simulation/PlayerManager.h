#pragma once

#include "battle/Battle.h"

#include <array>

namespace battle {

/// Assigns IDs to the troops and buildings of each side. A reference stores an object's slot and ID: if the slot has
/// another ID by now, the object has been deleted.
class PlayerManager {
public:
    /// Return a new ID with each call.
    int getEntityID(int player) { return ++m_entityIds[player]; }
    int getBuildingID(int player) { return ++m_buildingIds[player]; }

    static constexpr int getEnemyTeam(int player) { return player == kAttacker ? kDefender : kAttacker; }

private:
    // The last IDs, by the numbers of the players, which begin at 1
    std::array<int, 3> m_entityIds{};
    std::array<int, 3> m_buildingIds{};
};

}
