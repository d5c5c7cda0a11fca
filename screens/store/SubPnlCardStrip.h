#pragma once

#include "model/rules/CardEnums.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// A row of cards within another panel, whose subject they help with.
class SubPnlCardStrip : public ui::Panel<"store/SubPnlCardStrip"> {
public:
    using Panel::Panel;
    void Init(std::vector<Cards> offered);

private:
    void refresh();

    std::vector<Cards> m_offered;
    std::vector<Cards> m_held;
};
