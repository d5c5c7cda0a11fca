#pragma once

#include "ui/BehaviourPanel.h"

/// Tells why the player may not enter the senate yet, with links to what opens it.
class SenateAccessPanel : public ui::Panel<"senate/SenateAccessPanel"> {
public:
    using Panel::Panel;
    void Init();

private:
    void PressRankText();
    void PressProvinceNameText();
};
