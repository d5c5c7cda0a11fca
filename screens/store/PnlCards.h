#pragma once

#include "screens/store/CardRows.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/Segments.h"

class BehaviourTradeCardPanel;

/// The player's collection of cards, with ways to play, buy and sell them.
class PnlCards : public ui::Panel<"store/PnlCards"> {
public:
    using Panel::Panel;
    /// `None` opens all categories. `goBack` is the action of the back button; `onLeave` is called when the panel
    /// closes in another way.
    void Init(CardCategories category, Action goBack, Action onLeave);
    bool ClosePopup() override;

private:
    void setUpButtons();
    void open(CardCategories category);
    void showCategories();
    /// Shows the cards for a changed query, from the beginning of the list.
    void showNewList();
    /// Updates the list and leaves it scrolled where it is.
    void updateCards();
    std::vector<CardRow> findRows() const;
    void ShowCardsInPlayPanel();
    void SetupViewCardsPanel();
    void returnToPreviousPanel();

    /// Opens the panel for buying cards or cashing them in, beside the list.
    void PressBuySellMode(bool isSelling);
    void CloseTradePanel();
    void OpenCheckout();
    void confirmTrade();
    /// Returns the panel in which cards are traded, or nullptr.
    BehaviourTradeCardPanel* tradePanel() const;
    std::vector<CardRow> rowsToTrade(const BehaviourTradeCardPanel& panel) const;

    Item m_view{content, "subPnlViewCards"};
    Item m_inPlay{content, "subPnlCardsInPlay"};
    Label m_category{m_view, "txtCategory"};
    ui::Segments m_filter{m_view, "filterButtons"};
    Choice m_sorting{m_view, "sorting"};
    ui::Rows<CardRow> m_cards{m_view, "ScrollGrid"};
    Toggle m_onlyHeld{m_view, "bottomButtons/tglHideDisabled"};
    Button m_cardsInPlay{m_view, "bottomButtons/btnCardsInPlay"};
    Button m_shop{m_view, "bottomButtons/btnShop"};
    Button m_sellMode{m_view, "bottomButtons/btnSellMode"};
    Button m_buyMode{m_view, "bottomButtons/btnBuyMode"};
    Button m_openCheckout{m_view, "bottomButtons/btnCheckout"};
    Item m_trade{content, "CardTradePanel"};
    Item m_checkout{content, "CheckoutPanel"};

    CardQuery m_query;
    Action m_goBack;
    bool m_isGoingBack = false;  // the panel closes by its back button, which must not call `onLeave`
};
