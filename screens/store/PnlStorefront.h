#pragma once

#include "client/store/CardCollection.h"
#include "ui/BehaviourPanel.h"
#include "ui/StorePanelEnums.h"
#include "ui/TabSystem.h"

#include <array>

/// The shop: bays for registration, daily cards, card packs, aurei and invitations, side by side under one awning.
class PnlStorefront : public ui::Panel<"store/PnlStorefront"> {
public:
    using Panel::Panel;
    /// `goBack` is the action of the back button; `onLeave` is called when the panel closes.
    void Init(ui::ShopPanelSubPanels section, Action goBack, Action onLeave);
    /// Turns to the storefront and scrolls to the bay of this section.
    void open(ui::ShopPanelSubPanels section);
    bool ClosePopup() override;

    /// The pages that the buttons on the panel's edge open: the storefront, larger purchases of packs, and the daily
    /// cards on a table.
    enum class Page { Storefront, CardPacks, DailyCards };
    void turnTo(Page page);

private:
    void refresh();
    void setUpTabs();
    void setUpPages();

    /// The bays of the storefront, one for each section of the shop, from left to right.
    enum class Bay { Registration, DailyCards, CardPacks, Aurei, InviteAFriend };
    /// Opens the panel that belongs into this bay, if it has one.
    void openPanelIn(Bay bay);

    void UpdateDailyCards();
    void tapSlot(int slot);
    void offerAurei();
    /// Offers to buy the slot. It is always the next one for sale, since those after it take no taps.
    void askToUnlock(int slot);
    /// Buys the slot, if it is still the next one for sale.
    void unlock(int slot);

    void UpdateCardPacks();
    void OpenPurchase(int pack);
    void openPacks(int pack, int count);

    ui::TabSystem m_tabs{content, "imgNavigationBar"};
    Label m_balance{content, "vavurodCont"};
    Item m_purchase{content, "purchase"};

    template <class T> using BySlot = std::array<T, kNumDailySlots>;
    BySlot<std::vector<Cards>> m_collected;  // cards that the player has collected and not put away yet
};
