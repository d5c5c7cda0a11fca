#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels for the plans of forts, and for attacks on other players.
struct Fort {
    Way<int, int> OpenFortPlanning;  // tile x, y of barracks, a fort or the player's own forum
    Way<int> OpenLegionFortSetup;    // legion ID
    /// Lets the player choose whom the legion attacks in the city before which it stands, and for what. Check
    /// canAttackCity of client/battle/CityAttackChoice.h first.
    Way<int> OpenEmpireSelectCityPlayerToAttackPanel;
};

}
