#pragma once

#include "model/layer/IPoint.h"
#include "screens/trade/GoodsLine.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/Segments.h"

/// The most that a legion can win from barbarians. A part of the barracks' panel and of the list of cities.
class SubPnlBattleLootTable : public ui::Panel<"trade/SubPnlBattleLootTable"> {
public:
    using Panel::Panel;
    /// `targetShardID`: the city that gets the loot.
    void Init(int64_t targetShardID);
    /// Opens the table as a page of the barracks' panel, for the city on show. All pages of buildings get a tile, which
    /// isn't needed here.
    void Init(IPoint);
    void RefreshTab();

private:
    ui::Segments m_tabs{root, "Tabs"};  // huts and armies
    ui::Rows<GoodsLine> m_goods{root, "ScrollList"};
    int64_t m_targetShardID = -1;
};
