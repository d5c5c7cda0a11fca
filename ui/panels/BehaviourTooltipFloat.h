#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// The word in passing: it rises, fades and is gone. There is one, above everything.
class BehaviourTooltipFloat : public Panel<"ui/BehaviourTooltipFloat"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init();

    /// An empty text changes nothing. 0 seconds or less: five.
    void ActivateAsFloatToolTip(const Text& text, bool isBad, bool inMiddleOfScreen, double seconds);

    // The game doesn't use this yet.
    void DeactivateToolTip();

private:
    Label m_words{root, "words"};
};

}
