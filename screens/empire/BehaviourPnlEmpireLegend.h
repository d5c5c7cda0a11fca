#pragma once

#include "ui/BehaviourPanel.h"

/// The legend of the empire map, with the signs that are visible at the current zoom.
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

    double m_height = -1;  // of the map's view, in map units, when it last changed
};
