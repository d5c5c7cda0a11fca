#pragma once

#include "client/ClientEnums.h"
#include "client/epochs/RegionWelcome.h"
#include "model/rules/CardEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/SkinEnums.h"
#include "ui/Item.h"
#include "ui/StorePanelEnums.h"
#include "ui/ways/Way.h"

#include <optional>
#include <string>
#include <vector>

namespace ui {

/// A reward with its texts, shown by one popup for quests, codes, epochs and the login.
struct Reward {
    AdvType advisor = AdvType::none;
    std::string heading;
    std::string text;     // above the prizes
    std::string closing;  // below the prizes
    struct Good {
        Commodities commodity;  // may be a pseudo-commodity such as fakeVavurod
        int amount;
    };
    struct Card {
        Cards card;
        int count;
        bool isPlayedAtOnce = false;
    };
    struct Pack {
        CardPacksEnum kind;
        int count;
    };
    std::vector<Good> goods;
    std::vector<Card> cards;
    std::vector<Pack> packs;
    std::vector<ForumTopperIDs> toppers;
    std::string button;                   // its text; empty = "Close"
    Action onClosed;                      // runs when the popup has closed, in any way
    Action buttonAction;                  // runs when it was closed by the button
    bool hasExit = false;                 // the popup can be closed without the button
    std::optional<RegionWelcome> region;  // the popup introduces this region
};

namespace ways {

/// Panels about cards, the shop, rewards and invitations.
struct Store {
    Way<CardCategories, Action, Action> OpenCardsPanel;  // category (None = all), actions of back and exit button
    Way<Cards> OpenCardInfoPanel;
    // An item to fill, and a list of cards; only those that the player has are shown
    Way<Item, std::vector<Cards>> ShowCardsIn;
    Way<std::vector<Cards>, int> ShowOpenedCardsWindow;  // cards, ID of the pack

    Way<ShopPanelSubPanels, Action, Action> OpenShopPanel;  // section, actions of back and exit button
    void OpenShop(ShopPanelSubPanels section) const { OpenShopPanel(section, {}, {}); }
    Way<> OpenRegistrationForm;  // in the shop, for a guest

    Way<> OpenManageInvitesPanel;
    Way<std::vector<std::string>, Action> OpenYourFriendHasJoinedPanel;  // names, action after closing
    Way<std::string> OpenInviterNameWelcomesYouPanel;
    Way<> OpenYouHaveFreeVavurodPanel;
    Way<> TellAboutFriends;  // reports what invited friends have done since the last visit
    Way<> TellAboutInviter;  // called at the end of the tutorial

    Way<Reward> OpenRewardPanel;
    Way<bool> OpenAfterRegistrationRewardPanel;  // whether the player was a guest before
};

}
}
