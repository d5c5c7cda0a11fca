#pragma once

#include "ui/BehaviourPanel.h"

/// Why the senate is still closed to him, with ways to what opens it.
class SenateAccessPanel : public ui::Panel<"senate/SenateAccessPanel"> {
public:
    using Panel::Panel;
    void Init();

private:
    void PressRankText();
    void PressProvinceNameText();
};
