#pragma once

#include "ui/BehaviourPanel.h"

/// How an epoch is won, in two pictures.
class EpochTutorialPanel : public ui::Panel<"store/EpochTutorialPanel"> {
public:
    using Panel::Panel;
    void Init();
};
