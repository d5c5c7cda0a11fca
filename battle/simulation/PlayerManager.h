#pragma once

#include <array>

namespace battle {

constexpr int kAttacker = 1;
constexpr int kDefender = 2;

/// Gives the troops and buildings of each side their ids. A reference holds slot and id, so that whoever remembers a
/// troop notices when another has taken its slot.
class PlayerManager {
public:
    int getEntityID(int player) { return ++m_entityIds[player]; }
    int getBuildingID(int player) { return ++m_buildingIds[player]; }

    static constexpr int getEnemyTeam(int player) { return player == kAttacker ? kDefender : kAttacker; }

private:
    std::array<int, 3> m_entityIds{};
    std::array<int, 3> m_buildingIds{};
};

}
