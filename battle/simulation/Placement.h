#pragma once

#include "battle/simulation/Geometry.h"

#include <string>

namespace battle {

class GameMap;

// Where troops can be placed.

/// x and y are in thousandths of a cell. `adjustedX` is set to the position of a formation that would extend beyond the
/// right edge.
bool canPlaceAttacker(const GameMap& map, eTroopType troopType, int x, int y, int numToPlace, int& adjustedX);

inline bool isUnplaced(const ShardArmy_Cohorts& cohort) { return cohort.x == 255 && cohort.y == 255; }

/// Places each cohort without a position in the first free place around the middle of the fort.
void importUnplacedDefenders(ShardArmy_Army& defenders, const GameMap& map);

/// Decides which inputs a battle accepts, in live battles and recordings alike.
class InputCheck {
public:
    explicit InputCheck(const Simulation& battle) : m_battle(battle) {}

    /// Returns the reason for a refusal, or an empty string, in which case the input counts as used. It may move a
    /// formation away from the edge.
    std::string refuse(TacticalSetup& input);

private:
    std::string refuseCaptain(TacticalSetup& input);
    std::string refuseFormation(TacticalSetup& input);

    const Simulation& m_battle;
    bool m_captainPlaced = false;
    std::vector<bool> m_placed;
};

}
