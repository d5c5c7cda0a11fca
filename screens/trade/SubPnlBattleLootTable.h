#pragma once

#include "screens/trade/GoodsLine.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/Segments.h"

/// What a legion can win from barbarians for its city: a part of its barracks' page and of the list of suburbs.
class SubPnlBattleLootTable : public ui::Panel<"trade/SubPnlBattleLootTable"> {
public:
    using Panel::Panel;
    /// The city that the loot goes to.
    void Init(int64_t targetShardID);
    /// The one on the screen, whose barracks stand there.
    void Init(int x, int y);
    void RefreshTab();

private:
    const Label m_heading{root, "txtDescriptionHeading"};
    const ui::Segments m_tabs{root, "Tabs"};  // huts, armies
    const ui::Rows<GoodsLine> m_goods{root, "ScrollList"};
    int64_t m_targetShardID = -1;
};
