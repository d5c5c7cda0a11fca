#pragma once

#include "model/rules/CardEnums.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// A row of cards within another panel, for example those that finish an upgrade.
class SubPnlCardStrip : public ui::Panel<"store/SubPnlCardStrip"> {
public:
    using Panel::Panel;
    /// Shows those of the offered cards that the player has.
    void Init(std::vector<Cards> offered);

private:
    void refresh();

    std::vector<Cards> m_offered;
    std::vector<Cards> m_held;  // the offered cards that the player has
};
