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
    /// Leaves in sight what it is about: the middle of the map, or a window and its heading.
    void showAside(const Text& text);

    // The game doesn't use this yet.
    void DeactivateToolTip();

private:
    QPointF top() const;
    void rise(const Text& text, bool isBad, QPointF from, double seconds);

    Label m_words{root, "words"};
};

}
