#pragma once

#include "ui/BehaviourPanel.h"

/// Asks a guest to register, and shows the reward.
class PnlRegister : public ui::Panel<"login/PnlRegister"> {
public:
    using Panel::Panel;
    void Init();
};
