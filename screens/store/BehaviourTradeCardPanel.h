#pragma once

#include "client/store/CardTrade.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"

#include <optional>

/// The panel beside the collection where the player buys cards for card points, or cashes them in.
class BehaviourTradeCardPanel : public ui::Panel<"store/BehaviourTradeCardPanel"> {
public:
    using Panel::Panel;
    /// `onChanged` is called whenever the cards to be traded have changed.
    void Init(bool isSelling, Action onChanged);

    /// Chooses a card, or none if this one is chosen already.
    void SetCard(Cards card);
    Cards chosenCard() const { return m_card; }
    /// Adds these cards to the trade, as far as the player can trade them.
    void add(const std::vector<Cards>& cards);
    const CardTrade& trade() const { return *m_trade; }

private:
    void UpdateUI();
    /// Adds copies of the chosen card to the trade, or takes them out if `difference` is negative.
    void changeCount(int32_t difference);
    /// Explains why no more of this card can be bought or cashed in. Empty if more can.
    std::string explainLimit() const;

    std::optional<CardTrade> m_trade;
    Cards m_card = Cards::None;
    Action m_onChanged;

    Label m_points{root, "txtCardPoints"};
    ui::PriceButton m_more{root, "btnLeft"};  // adds one card to the trade
    Button m_undo{root, "btnRight"};          // takes one card out of the trade
    Button m_all{root, "btnAll"};             // when selling, adds all copies; when buying, takes all out
};
