#pragma once

#include "client/ClientEnums.h"
#include "client/epochs/RegionWelcome.h"
#include "model/rules/CardEnums.h"
#include "model/rules/EconomyEnums.h"
#include "ui/Item.h"
#include "ui/StorePanelEnums.h"
#include "ui/ways/Way.h"

#include <optional>
#include <string>
#include <vector>

namespace ui {

/// What a player gets, and the words for it. Quests, codes, epochs and the login fill it in; one popup shows it.
struct Reward {
    AdvType advisor = AdvType::none;
    std::string heading;
    std::string text;     // above the prizes
    std::string closing;  // below them
    struct Good {
        Commodities commodity;  // also a pseudo-commodity, as fakeVavurod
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
    std::vector<int> toppers;             // their numbers
    std::string button;                   // empty = "Close"
    Action then;                          // when the popup has closed, by whatever way
    Action deed;                          // the same, but only by the button
    bool hasExit = false;                 // another way out than the button
    std::optional<RegionWelcome> region;  // he is greeted there, and its gates open
};

namespace ways {

/// Cards, shop, rewards and friends.
struct Store {
    Way<CardCategories, Action, Action> OpenCardsPanel;  // category, back, exit
    Way<Cards> OpenCardInfoPanel;
    Way<Item, std::vector<Cards>> ShowCardsIn;         // a place in another panel; those of them that he holds
    Way<std::vector<int>, int> ShowOpenedCardsWindow;  // cards, kind of pack

    Way<ShopPanelSubPanels, Action, Action> OpenShopPanel;  // page, back, exit

    Way<> OpenManageInvitesPanel;
    Way<std::vector<std::string>, Action> OpenYourFriendHasJoinedPanel;  // names, afterwards
    Way<std::string> OpenInviterNameWelcomesYouPanel;
    Way<> OpenYouHaveFreeVavurodPanel;
    Way<> TellAboutFriends;  // what they have done since his last visit
    Way<> TellAboutInviter;  // when he has learnt the game

    Way<Reward> OpenRewardPanel;
    Way<bool> OpenAfterRegistrationRewardPanel;  // whether he was a guest
};

}
}
