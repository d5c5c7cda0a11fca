#pragma once

#include "battle/forts/FortItems.h"
#include "battle/simulation/Geometry.h"
#include "model/rules/Troops.h"

#include <string>

namespace battle {

class GameMap;

// Where troops can be placed.

/// x and y are in thousandths of a cell. `adjustedX` is set to `x`, or less if the formation would extend beyond
/// the right edge.
bool canPlaceAttacker(const GameMap& map, eTroopType troopType, int x, int y, int numToPlace, int& adjustedX);

/// The place of a troop in a formation with this corner.
constexpr Cell cellInFormation(Cell corner, const FormationSize& size, int troop)
{
    return {corner.x + troop % size.width, corner.y + troop / size.width};
}

/// Places each cohort without a position in the first free place around the middle of the fort.
void importUnplacedDefenders(ShardArmy_Army& defenders, const GameMap& map);

/// Decides which inputs a battle accepts, in live battles and recordings alike.
class InputCheck {
public:
    explicit InputCheck(const Simulation& battle) : m_battle(battle) {}

    /// Returns an empty string if the input is allowed, otherwise the reason for the refusal. The legate and each
    /// formation can be placed only once. If a formation would extend beyond the edge, its position in `input` is
    /// moved.
    std::string admit(TacticalSetup& input);

private:
    std::string admitLegate(TacticalSetup& input);
    std::string admitFormation(TacticalSetup& input);

    const Simulation& m_battle;
    bool m_isLegatePlaced = false;
    std::vector<bool> m_placedFormations;
};

}
