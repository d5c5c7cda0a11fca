#pragma once

#include "battle/simulation/Geometry.h"

#include <string>

namespace battle {

class GameMap;

// Where troops may stand.

/// x and y in thousandths of a cell; `adjustedX` is where a formation stands that would reach over the right edge.
bool canPlaceAttacker(const GameMap& map, eTroopType troopType, int x, int y, int numToPlace, int& adjustedX);

/// Gives every cohort that came without a place (x and y 255) the first free one around the middle of the fort.
void importUnplacedDefenders(ShardArmy_Army& defenders, const GameMap& map);

/// Decides which inputs a battle takes, live and from a list alike.
class InputCheck {
public:
    explicit InputCheck(const Simulation& battle) : m_battle(battle) {}

    /// Why not; empty if it is allowed, which then counts as done. May move a formation in from the edge.
    std::string refuse(TacticalSetup& input);

private:
    std::string refuseCaptain(TacticalSetup& input);
    std::string refuseFormation(TacticalSetup& input);

    const Simulation& m_battle;
    bool m_captainPlaced = false;
    std::vector<bool> m_placed;
};

}
