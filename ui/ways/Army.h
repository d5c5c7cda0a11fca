#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels about legions and their troops.
struct Army {
    Way<int, int> OpenBarracks;        // building ID of the barracks and -1, or -1 and a legion ID
    Way<int, int> OpenTroopInfoPanel;  // troop type and level
};

}
