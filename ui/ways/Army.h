#pragma once

#include "model/rules/BattleEnums.h"
#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels about legions and their troops.
struct Army {
    Way<int> OpenBarracks;                    // legion ID
    Way<eTroopType, int> OpenTroopInfoPanel;  // troop type and level
};

}
