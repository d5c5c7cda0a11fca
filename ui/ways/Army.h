#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// Legions and their troops.
struct Army {
    Way<int, int> OpenBarracks;        // the barracks' building or the legion; the other is -1
    Way<int, int> OpenTroopInfoPanel;  // troop type, its level
};

}
