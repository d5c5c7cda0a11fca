#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/StorePanelEnums.h"
#include "ui/TabSystem.h"

#include <array>

/// The shop: daily cards, packs to buy and to open, and what is to be known about aurei, side by side under one awning.
class PnlStorefront : public ui::Panel<"store/PnlStorefront"> {
public:
    using Panel::Panel;
    /// `goBack` gives the panel a way back, `left` runs when it closes.
    void Init(ui::ShopPanelSubPanels page, Action goBack, Action left);
    void open(ui::ShopPanelSubPanels page);
    bool ClosePopup() override;

    /// Chosen by the buttons on its edge: beside the storefront a counter where packs are laid out, and a table with
    /// the daily cards alone.
    enum class Page { storefront, cardPacks, dailyCards };
    void turnTo(Page page);

private:
    void refresh();
    void setUpTabs();
    void setUpPages();

    /// From left to right.
    enum Bay { registration, dailyCards, cardPacks, aurei, inviteAFriend };
    /// What has a class of its own comes with its bay.
    void furnish(Bay bay);

    void UpdateDailyCards();
    void tapSlot(int slot);
    void offerAurei();
    void askToUnlock(int slot);

    void UpdateCardPacks();
    void OpenPurchase(int pack);
    void openPacks(int pack, int count);

    ui::TabSystem m_tabs{content, "imgNavigationBar"};
    Item m_balance{content, "vavurodCont"};
    Item m_purchase{content, "purchase"};

    std::array<std::vector<int32_t>, 5> m_collected;  // since the shop was opened, by slot
    std::array<bool, 5> m_isClaimed{};                // its card is on its way
};
