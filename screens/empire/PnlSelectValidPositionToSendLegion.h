#pragma once

#include "ui/BehaviourPanel.h"

/// The texts that ask the player to choose a place on the map.
struct PlaceChoiceTexts {
    ui::Text task;  // what to choose
    ui::Text note;  // explains why some land is grey
    ui::Text sprite;
    ui::Text cancelText;          // text of the button that cancels; empty = no button
    ui::Text hint;                // of that button
    bool isBesideCities = false;  // puts the texts beside the row of cities, where no place's panel covers them
};

/// Tells the player to choose a place on the map, for a march or a home, and offers to cancel.
class PnlSelectValidPositionToSendLegion : public ui::Panel<"empire/PnlSelectValidPositionToSendLegion"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(const PlaceChoiceTexts& texts, Action cancel);

private:
    void hideBelowPanels();

    Button m_cancel{root, "btnCancel"};
    bool m_isCovered = false;
};
