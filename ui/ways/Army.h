#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels about legions and their troops.
struct Army {
    Way<int> OpenBarracks;             // legion ID
    Way<int, int> OpenTroopInfoPanel;  // troop type and level
};

}
