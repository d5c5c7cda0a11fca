#include "ui/SubSubPnlResourceTrade.h"

namespace ui {

void SubSubPnlResourceTrade::setGoods(const std::vector<Goods>& goods, int chosen) const
{
    QVariantList shown;
    for (const Goods& good : goods)
        shown << QVariantMap{{"sprite", good.sprite}, {"amount", good.amount}, {"hint", good.hint}};
    set("goods", shown);
    set("selectedIndex", chosen);
}

void SubSubPnlResourceTrade::onChoose(std::function<void(int)> action) const
{
    onTapped("chosen()", [action = std::move(action), trade = *this] {
        trade.tradeTrackBar.ResetPoint();
        action(trade.value("selectedIndex").toInt());
    });
}

QVariantMap TradeStore::values() const
{
    return {{"name", name}, {"sprite", sprite}, {"stored", stored}, {"capacity", capacity}};
}

void SubSubPnlResourceTrade::setStores(const TradeStore& left, const TradeStore& right, int unitsInCargo) const
{
    set("unitsInCargo", std::max(1, unitsInCargo));
    set("leftStore", left.values());
    set("rightStore", right.values());
}

}
