#pragma once

#include "ui/BehaviourPanel.h"

/// Every control in every state.
class PnlControls : public ui::Panel<"gallery/PnlControls"> {
public:
    using Panel::Panel;
    void Init()
    {
        for (const char* name : {"Mail", "Alliance", "Settings"}) AddToggleButtonToSide(name, [](bool) {});
        GetToggleButtonFromSide("Mail").setOn(true);
    }
};
