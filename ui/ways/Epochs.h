#pragma once

#include "model/rules/EmpireMapEnums.h"
#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels about epochs, their prizes, the end of the world, and new regions.
struct Epochs {
    Way<> OpenEpochTutorialPanel;
    Way<> OpenEpochInfoPanel;
    Way<> OpenEpochRewardsPanel;
    Way<> OpenLastEpochBeforeWorldEndPanel;

    Way<bool> OpenWorldEndPanel;  // whether the player can close the panel
    Way<> OpenRewardsPanelForEndOfWorld;
    Way<> TellNewsOfAbsence;  // once after each login

    // Unused part of the agreed interface:
    Way<ProvinceZones> OpenRegionWelcomePanel;
};

}
