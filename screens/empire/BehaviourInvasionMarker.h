#pragma once

#include "ui/BehaviourPanel.h"

/// The markers of invasions on the open empire map. A tap opens the marker's panel.
class BehaviourInvasionMarker : public ui::Panel<"empire/BehaviourInvasionMarker"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init();

private:
    void refresh();
    void follow() const;

    std::vector<int32_t> m_markers;
    const Group m_items{root, "markers"};
};
