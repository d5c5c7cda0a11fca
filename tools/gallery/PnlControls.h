#pragma once

#include "ui/BehaviourPanel.h"

/// Every control in every state.
class PnlControls : public ui::Panel<"gallery/PnlControls"> {
public:
    using Panel::Panel;
};
