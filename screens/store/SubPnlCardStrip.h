#pragma once

#include "model/rules/CardEnums.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// Cards that help with what another panel is about, in a row there.
class SubPnlCardStrip : public ui::Panel<"store/SubPnlCardStrip"> {
public:
    using Panel::Panel;
    void Init(std::vector<Cards> offered);

private:
    void refresh();

    std::vector<Cards> m_offered, m_held;
};
