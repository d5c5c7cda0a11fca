#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// Plans of forts, and battles against players.
struct Fort {
    Way<int, int> OpenFortPlanning;  // tile x, y of a barracks, a fort or the player's own forum
    Way<int> OpenLegionFortSetup;    // legion
    /// Whom shall this legion attack in the city before which it stands, and what for? Whether it may at all tells
    /// canAttackCity of client/battle/CityAttackChoice.h.
    Way<int> OpenEmpireSelectCityPlayerToAttackPanel;
};

}
