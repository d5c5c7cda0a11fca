#pragma once

#include "model/layer/IPoint.h"
#include "screens/trade/GoodsLine.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

/// Lists how many units of each commodity a cargo has. A part of docks, imports and the capital's page.
class SubSubPnlCargoTable : public ui::Panel<"trade/SubSubPnlCargoTable"> {
public:
    using Panel::Panel;
    void Init(IPoint = {});  // the building's panel passes a tile to all its pages

private:
    ui::Rows<GoodsLine> m_goods{root, "goods"};
};
