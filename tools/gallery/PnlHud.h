#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/RadialUIHelper.h"
#include "ui/TopBarItem.h"

/// The top bar, and a ring of actions at the edge of the map.
class PnlHud : public ui::Panel<"gallery/PnlHud"> {
public:
    using Panel::Panel;
    void Init();

private:
    Group m_topBar{root, "topInfoBar"};
    ui::RadialUIHelper m_ring{root, "ring"};
};
