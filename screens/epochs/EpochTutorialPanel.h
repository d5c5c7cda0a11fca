#pragma once

#include "ui/BehaviourPanel.h"

/// How an epoch is won, in two pictures.
class EpochTutorialPanel : public ui::Panel<"epochs/EpochTutorialPanel"> {
public:
    using Panel::Panel;
    void Init();
};
