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
    /// Moves the items to where the map shows the markers now.
    void followMarkers() const;

    std::vector<int32_t> m_markers;  // IDs, in the order of m_items
    Group m_items{root, "markers"};
};
