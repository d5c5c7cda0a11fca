#pragma once

#include "model/records/TradeCalls.h"
#include "screens/trade/GoodsTrade.h"
#include "ui/BehaviourPanel.h"

struct Market;

/// The player buys from his city's wharves, or sells to them: a page of the building panel.
class SubPnlWharfTrade : public ui::Panel<"trade/SubPnlWharfTrade"> {
public:
    using Panel::Panel;
    /// The wharf on that tile; its goods come first.
    void Init(int x, int y);

private:
    void UpdateInfo();
    void RefreshStats();
    void showWharf();
    void showQuote();
    std::string whyNothing() const;
    /// Coins of a sale that he wouldn't get: his treasury has no room for them.
    int64_t lossOf(const WharfTradeParams& trade, int64_t price) const;
    void askAndTrade();
    void DoTrade();
    /// What the slider says.
    WharfTradeParams request() const;
    /// None until the world has told its prices.
    const Market* market() const;

    GoodsTrade m_trade{root, "trade"};
    const Item m_coins{root, "coins"};
};
