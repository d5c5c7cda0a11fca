#pragma once

#include "ui/BehaviourPanel.h"

/// The markers of invasions, over the map as long as it is open. A tap tells more.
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
