#pragma once

#include "model/rules/ResearchEnums.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Research, ranks and players' profiles.
struct Profile {
    Way<> OpenResearchPanel;
    Way<Researches> OpenResearchPanelInCategory;
    Way<Action> OpenMyPlayerInfoPanel;                    // back
    Way<int64_t, Action, bool> OpenOtherPlayerInfoPanel;  // user, back, coming from the wharf's choice of goods
    Way<int, int> OpenPnlPlayerInfoFromBuilding;          // tile x, y
    Way<bool> OpenShieldEditorPanel;                      // from another panel
};

}
