#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/ResearchEnums.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Panels about research, ranks and players.
struct Profile {
    Way<> OpenResearchPanel;
    Way<Researches> OpenResearchPanelInCategory;  // scrolls to this research in the list of its category
    Way<Action> OpenMyPlayerInfoPanel;            // action of the back button
    // User ID, action of the back button, whether it opens from the wharf's choice of goods (has no effect)
    Way<int64_t, Action, bool> OpenOtherPlayerInfoPanel;
    bool canOpenPlayer() const { return bool(OpenOtherPlayerInfoPanel); }
    /// Opens the profile of any player, this client's player included.
    void OpenPlayer(int64_t userID) const { OpenOtherPlayerInfoPanel(userID, {}, false); }
    Way<IPoint> OpenPnlPlayerInfoFromBuilding;  // a tile of the forum
    Way<bool> OpenShieldEditorPanel;            // whether it opens from another panel
};

}
