#pragma once

#include "model/records/Armies.h"
#include "ui/ways/Way.h"

#include <cstdint>
#include <vector>

namespace ui::ways {

/// Plans of forts, and battles against players.
struct Fort {
    Way<int, int> OpenFortPlanning;  // tile x, y of a barracks, a fort or the player's own forum
    Way<int> OpenLegionFortSetup;    // legion
    Way<std::vector<PreAttackInfo>, int> OpenEmpireSelectCityPlayerToAttackPanel;  // whom, legion that attacks
};

}
