#pragma once

#include "ui/BehaviourPanel.h"

/// Explains with two pictures how a god's house wins an epoch.
class EpochTutorialPanel : public ui::Panel<"epochs/EpochTutorialPanel"> {
public:
    using Panel::Panel;
    void Init();
};
