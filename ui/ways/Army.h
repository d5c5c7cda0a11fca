#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels about legions and their troops.
struct Army {
    Way<int, int> OpenBarracks;        // building ID of the barracks, or legion ID; the other one is -1
    Way<int, int> OpenTroopInfoPanel;  // troop type and level
};

}
