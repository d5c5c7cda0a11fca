#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// How quickly this machine draws, over whatever is shown: `--performance`. Taps go through it.
class BehaviourPerformanceLogPanel : public Panel<"ui/BehaviourPerformanceLogPanel"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init() { fader().setBlocksInput(false); }
};

}
