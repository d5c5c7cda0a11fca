#pragma once

#include "ui/BehaviourPanel.h"

/// What the player is asked to choose on the map.
struct MapErrand {
    ui::Text deed{};
    ui::Text note{};  // explains the grey land
    ui::Text sprite{};
    ui::Text wayOut{};   // text of the button that cancels; empty = no button
    ui::Text hint{};     // of that button
    bool isLow = false;  // beside the row of cities, as panels of places may open meanwhile
};

/// Tells the player to choose a place on the map, for a march or a home, and offers to cancel.
class PnlSelectValidPositionToSendLegion : public ui::Panel<"empire/PnlSelectValidPositionToSendLegion"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(const MapErrand& errand, Action cancel);

private:
    void hideBelowPanels();

    const Button m_cancel{root, "btnCancel"};
    bool m_isCovered = false;
};
