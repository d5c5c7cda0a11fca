#pragma once

#include "ui/BehaviourPanel.h"

/// A guest who has outgrown Italy is asked to register, and sees what he gets for it.
class PnlRegister : public ui::Panel<"login/PnlRegister"> {
public:
    using Panel::Panel;
    void Init();
};
