#pragma once

#include "model/rules/EmpireMapEnums.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

namespace ui::ways {

/// The race of the houses, what it brings, the end of the world, and each region on the way there.
struct Epochs {
    Way<> OpenEpochTutorialPanel;
    Way<> OpenEpochInfoPanel;
    Way<> OpenEpochRewardsPanel;
    Way<Action> OpenLastEpochBeforeWorldEndPanel;  // afterwards

    Way<bool> OpenWorldEndPanel;  // with an exit
    Way<> OpenRewardsPanelForEndOfWorld;
    Way<ProvinceZones> OpenRegionWelcomePanel;
};

}
