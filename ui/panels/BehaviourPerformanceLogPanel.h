#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// Shows the frame rate above everything else, for `--performance`. It doesn't catch taps.
class BehaviourPerformanceLogPanel : public Panel<"ui/BehaviourPerformanceLogPanel"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init() { fader().setBlocksInput(false); }
};

}
