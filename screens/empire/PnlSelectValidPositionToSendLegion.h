#pragma once

#include "ui/BehaviourPanel.h"

/// What the player does on the map for the time being.
struct MapErrand {
    ui::Text deed{};
    ui::Text note{};  // what the grey means
    ui::Text sprite{};
    ui::Text wayOut{};   // empty: there is none
    ui::Text hint{};     // about the way out
    bool isLow = false;  // beside his cities: panels of places open meanwhile
};

/// While he chooses a place on the map, for a legion's march or for a home: what to do, and the way out.
class PnlSelectValidPositionToSendLegion : public ui::Panel<"empire/PnlSelectValidPositionToSendLegion"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(const MapErrand& errand, Action cancel);

private:
    void makeWay();

    const Button m_cancel{root, "btnCancel"};
    bool m_isCovered = false;
};
