#pragma once

#include "ui/BehaviourPanel.h"

/// Warns the player that the world's last epoch has begun, and that the current round may be the last one.
class PreEndOfWorldPanel : public ui::Panel<"epochs/PreEndOfWorldPanel"> {
public:
    using Panel::Panel;
    void Init();
};
