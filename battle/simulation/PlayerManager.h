#pragma once

#include "battle/Battle.h"

#include <array>

namespace battle {

/// Assigns IDs to the troops and buildings of each side. References store slot and ID, which reveals that a slot has
/// been reused.
class PlayerManager {
public:
    int getEntityID(int player) { return ++m_entityIds[player]; }
    int getBuildingID(int player) { return ++m_buildingIds[player]; }  // a new one each time

    static constexpr int getEnemyTeam(int player) { return player == kAttacker ? kDefender : kAttacker; }

private:
    std::array<int, 3> m_entityIds{};
    std::array<int, 3> m_buildingIds{};
};

}
