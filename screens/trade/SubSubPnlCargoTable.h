#pragma once

#include "screens/trade/GoodsLine.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

/// How much of each commodity fits into one cargo: a part of docks, imports and the capital's own panel.
class SubSubPnlCargoTable : public ui::Panel<"trade/SubSubPnlCargoTable"> {
public:
    using Panel::Panel;
    void Init(int = 0, int = 0);  // the building panel tells its parts a tile

private:
    const Label m_heading{root, "txtHeading"};
    const ui::Rows<GoodsLine> m_goods{root, "goods"};
};
