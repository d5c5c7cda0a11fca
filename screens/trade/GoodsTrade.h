#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/SubSubPnlResourceTrade.h"

#include <functional>
#include <vector>

class Client;
class Shard;
struct CommonReturnData;
struct Market;
namespace ui {
class BehaviourPanel;
}

/// The common part of the pages that trade goods between two stores, at wharves, docks and capitals: the player chooses
/// goods, sets an amount and pays the price.
class GoodsTrade : public ui::SubSubPnlResourceTrade {
public:
    using SubSubPnlResourceTrade::SubSubPnlResourceTrade;

    struct Page {
        ui::Action refresh;     // called when the city, its market or a balance has changed
        ui::Action showStores;  // called when the player has chosen goods
        ui::Action showQuote;   // called when the amount has changed
        ui::Action trade;       // called when the player has pressed the button to trade
    };
    void start(ui::BehaviourPanel& panel, const Page& page);

    /// Sets the goods to choose from, and keeps the player's choice if possible. `amountOf` returns the figure that is
    /// shown with a commodity. Returns false when there are no goods.
    bool offer(std::vector<Commodities> goods, const std::function<double(Commodities)>& amountOf);
    Commodities commodity() const { return m_commodity; }
    /// Sets the goods that are chosen at first. Call it before start().
    void choose(Commodities commodity) { m_commodity = commodity; }

    /// Returns the city's wharves as one of the two stores.
    static ui::TradeStore wharfStore(const Shard& shard, Commodities commodity);
    /// Returns the capital as one of them. Without a `market` nothing is known of its stock.
    static ui::TradeStore capitalStore(const Market* market, Commodities commodity);
    /// Disables the button, as no amount is set or the prices are unknown. `reason` explains why none can be set, and
    /// is only shown then.
    void showNoTrade(const std::string& reason) const;
    /// Shows the price of a ship in imperial points and the player's commission, as far as the forum has room. `order`
    /// is the button's text, with a placeholder for the number of cargoes.
    void showShip(const Client& client, const std::string& order, int cargoes, int price) const;
    /// Enables the button when the server has answered. A refused trade isn't offered again before the next update of
    /// the page, since the city or its market has changed meanwhile. `traded` are the order's goods: the player may
    /// have turned to others.
    void takeAnswer(const CommonReturnData& reply, Commodities traded) const;

private:
    std::vector<Commodities> m_goods;
    Commodities m_commodity = Commodities::nothing;
};
