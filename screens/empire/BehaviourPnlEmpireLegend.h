#pragma once

#include "ui/BehaviourPanel.h"

/// What the signs on the empire map mean, as far as they can be seen at its zoom.
class BehaviourPnlEmpireLegend : public ui::Panel<"empire/BehaviourPnlEmpireLegend"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init();
    bool ClosePopup() override
    {
        FadeAwayAndDestroyPanel();
        return true;
    }

private:
    void showSigns();

    int m_zoom = -1;  // that the signs are of
    const Button m_btnCloseOpen{root, "btnCloseOpen"};
};
