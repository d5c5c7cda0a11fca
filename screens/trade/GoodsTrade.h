#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/SubSubPnlResourceTrade.h"

#include <functional>
#include <vector>

class Shard;
struct Player;
namespace ui {
class BehaviourPanel;
}

/// What the pages share on which goods change between two stores, at wharves, docks and capitals: the player picks
/// some, moves the slider, reads the price and pays it.
class GoodsTrade : public ui::SubSubPnlResourceTrade {
public:
    using SubSubPnlResourceTrade::SubSubPnlResourceTrade;

    struct Page {
        ui::Action refresh;     // the city, its market or the player's purse has changed
        ui::Action showStores;  // of the goods that he has picked
        ui::Action showQuote;   // for as much as the slider says
        ui::Action trade;
    };
    void start(ui::BehaviourPanel& panel, const Page& page);

    /// What he had picked stays so, if it can. False when there is nothing to pick.
    bool offer(std::vector<Commodities> goods, const std::function<double(Commodities)>& amountOf);
    Commodities commodity() const { return m_commodity; }
    void pick(Commodities commodity) { m_commodity = commodity; }

    /// The city's wharves, as one of the two stores.
    static Store wharves(const Shard& shard, Commodities commodity);
    /// Nothing is to be traded yet, or nobody has told the prices.
    void showNoTrade() const;
    /// What he keeps for himself of goods that a ship carries, as far as his store has room.
    void showCommission(const Shard& shard, const Player& player, int cargoes) const;

private:
    std::vector<Commodities> m_goods;
    Commodities m_commodity = Commodities::nothing;
};
