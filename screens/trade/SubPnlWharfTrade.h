#pragma once

#include "model/layer/IPoint.h"
#include "model/records/TradeCalls.h"
#include "screens/trade/GoodsTrade.h"
#include "ui/BehaviourPanel.h"

struct Market;

/// Trade between the player and the city's wharves, a page of a wharf's panel.
class SubPnlWharfTrade : public ui::Panel<"trade/SubPnlWharfTrade"> {
public:
    using Panel::Panel;
    /// Starts with the goods of the wharf on this tile.
    void Init(IPoint tile);

private:
    /// Updates the whole page.
    void UpdateInfo();
    /// Shows how much of the chosen goods is stored and can be traded.
    void RefreshStats();
    void showWharf();
    /// Shows the price of the chosen amount.
    void showQuote();
    std::string whyNoTrade() const;
    /// Returns the coins of a sale that would be lost, as the player's purse has no room for them.
    int64_t lostCoins(const WharfTradeParams& order, int64_t price) const;
    void askAndTrade();
    void DoTrade(const WharfTradeParams& order);
    /// Returns the order for the chosen amount.
    WharfTradeParams request() const;
    /// Returns nullptr until the prices are known.
    const Market* market() const;

    GoodsTrade m_trade{root, "trade"};
    Label m_coins{root, "balance"};
};
