#include "ui/SubSubPnlResourceTrade.h"

#include "ui/RecordValues.h"

namespace ui {

void SubSubPnlResourceTrade::setGoods(const std::vector<Option>& goods, int chosen) const
{
    set("goods", listOf(goods));
    set("selectedIndex", chosen);
}

void SubSubPnlResourceTrade::onChoose(std::function<void(int)> action) const
{
    onTapped("chosen()", [action = std::move(action), trade = *this] {
        trade.tradeTrackBar.ResetPoint();
        action(trade.value("selectedIndex").toInt());
    });
}

void SubSubPnlResourceTrade::setStores(const TradeStore& left, const TradeStore& right, int unitsInCargo) const
{
    set("unitsInCargo", std::max(1, unitsInCargo));
    set("leftStore", valuesOf(left));
    set("rightStore", valuesOf(right));
}

}
