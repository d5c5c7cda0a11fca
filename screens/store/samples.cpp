#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "client/world/ServerClock.h"
#include "model/empire/EmpireFile.h"
#include "model/rules/SkinEnums.h"
#include "net/AccountAnswer.h"
#include "screens/store/Arrivals.h"
#include "screens/store/BehaviourCardInformationPanel.h"
#include "screens/store/BehaviourTradeCardPanel.h"
#include "screens/store/PnlCards.h"
#include "screens/store/PnlInvitePopup.h"
#include "screens/store/PnlManageInvites.h"
#include "screens/store/PnlOpenedCards.h"
#include "screens/store/PnlStorefront.h"
#include "screens/store/PurchasePacks.h"
#include "screens/store/StorefrontVavurodPanel.h"
#include "screens/store/pnlReward.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

constexpr int32_t kAurei = 1240;

/// Fills the collection with cards of every kind and some packs. Two of the five daily slots are open.
void fillCollection(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    CardCollection& held = client.cardCollection;
    AccountAnswer cards{.command = ProfileCommands::GetCards};
    cards.cardCounts.assign(toInt(Cards::MAX_CARD_TYPES), 0);
    int count = 0;
    for (const CardDefinitionData& card : getAllCards())
        // Every seventh card, in different numbers
        if (card.available && ++count % 7 == 0) cards.cardCounts[size_t(card.cardType)] = 1 + count % 12;
    held.takeOver(cards);

    held.takeOver({.command = ProfileCommands::GetCardPacks,
                   .cardPacks = {{.id = 1, .count = 4}, {.id = 2, .count = 1}, {.id = 4, .count = 12}}});

    AccountAnswer catalogue{.command = ProfileCommands::GetCardPackCatalogue};
    for (const char* name : {"RANDOM PACK", "PREMIUM PACK", "SUPER RANDOM", "ULTIMATE RANDOM PACK", "MILITARY PACK",
                             "SUPER PREMIUM PACK"}) {
        auto& entry = catalogue.cardPackCatalogue.emplace_back();
        entry.id = int32_t(catalogue.cardPackCatalogue.size());
        entry.price = 20 * entry.id;
        entry.name = name;
    }
    held.takeOver(catalogue);

    AccountAnswer daily{.command = ProfileCommands::GetFreeCardsStatus};
    daily.freeCardsInfo.emplace().now = 1'893'456'000;  // any time, in Unix seconds
    ZelcorFreeCards& slots = daily.freeCardsInfo->slots.emplace();
    slots.card1.emplace().unlocked = true;
    slots.card2.emplace().unlocked = true;
    slots.card2->last_claimed = daily.freeCardsInfo->now - 8000;  // the next card isn't ready yet
    held.takeOver(daily);
    client.user.rank = std::max(client.user.rank, 40);  // high enough for some cards, too low for others
    client.user.setVavurod(kAurei);
}

void playSomeCards(Client& client)
{
    constexpr int kWaitsForUse = 1480;  // this card only works when it is used; until then its end is far away
    const DateTime now = client.serverClock.getCurrentSystemTime();
    client.user.accountCards.clear();
    for (const int type : {1262, 1321, 1452, kWaitsForUse, 1672}) {
        InPlayAccountCard& card = client.user.accountCards.emplace_back();
        card.cardType = Cards(type);
        const auto timeLeft = type % 100 * 1700s;  // a different time for each card
        card.endTime = now + (type == kWaitsForUse ? 100 * kLongestCard : timeLeft);
    }
}

/// Opens a collection with cards to sell, and card points to buy others.
void openCards(ui::UICanvasManager& canvas)
{
    fillCollection(canvas);
    playSomeCards(canvas.client);
    canvas.client.user.cardPoints = 2400;
    canvas.open<PnlCards>(CardCategories::None, ui::Action(), ui::Action());
}

void press(const ui::UICanvasManager& canvas, const std::string& button)
{
    const ui::Item cards(&canvas.find<PnlCards>()->fader());
    ui::Button(cards, ("mainPanel/Content/" + button).c_str()).press();
}

void chooseCards(const ui::UICanvasManager& canvas)
{
    auto* trade = canvas.find<BehaviourTradeCardPanel>();
    for (const CardDefinitionData& card : getAllCards()) {
        if (trade->trade().entries().size() > 3) break;
        if (!trade->trade().canAdd(card.cardType)) continue;
        trade->SetCard(card.cardType);
        press(canvas, "CardTradePanel/btnLeft");
    }
}

void addCards(ui::Samples& samples)
{
    using ui::UICanvasManager;
    const std::string buttons = "subPnlViewCards/bottomButtons/";
    samples.add("PnlCards", openCards);
    // The last argument runs first: it opens the panel whose buttons are pressed.
    samples.add(
        "SubPnlCardsInPlay", [buttons](UICanvasManager& canvas) { press(canvas, buttons + "btnCardsInPlay"); },
        openCards);
    for (const auto& [name, mode] : {std::pair("BehaviourTradeCardPanel, selling", "btnSellMode"),
                                     {"BehaviourTradeCardPanel, buying", "btnBuyMode"}})
        samples.add(
            name,
            [button = buttons + mode](UICanvasManager& canvas) {
                press(canvas, button);
                chooseCards(canvas);
            },
            openCards);
    samples.add(
        "CardTradeCheckoutPanel", [buttons](UICanvasManager& canvas) { press(canvas, buttons + "btnCheckout"); },
        [buttons](UICanvasManager& canvas) {
            openCards(canvas);
            press(canvas, buttons + "btnSellMode");
            chooseCards(canvas);
        });
}

PnlStorefront& openShop(ui::UICanvasManager& canvas, ui::ShopPanelSubPanels section, int32_t aurei = kAurei)
{
    fillCollection(canvas);
    canvas.client.user.setVavurod(aurei);
    return canvas.open<PnlStorefront>(section, /*goBack=*/ui::Action(), /*onLeave=*/ui::Action());
}

void openPurchase(ui::UICanvasManager& canvas, int32_t aurei)
{
    const PnlStorefront& shop = openShop(canvas, ui::ShopPanelSubPanels::storefront_CardPacks, aurei);
    canvas.openIn<PurchasePacks>(ui::Item(&shop.fader(), "mainPanel/Content/purchase"),
                                 canvas.client.cardCollection.cardPackCatalogue().front());
}

void addInvitations(ui::Samples& samples)
{
    samples.add("PnlManageInvites", [](ui::UICanvasManager& canvas) {
        const DateTime now = canvas.client.serverClock.getCurrentSystemTime();
        std::vector<InvitedFriendsData> friends;
        for (const char* name : {"Octavia Minor", "Spurius Lartius", "Decimus Brutus", "Livia Drusilla"}) {
            InvitedFriendsData& invited = friends.emplace_back();
            invited.id = int32_t(friends.size());
            invited.invitee_username = name;
            invited.status = friends.size() % 2 ? "Pending" : "Completed";
            invited.allow_delete = friends.size() == 1;
            invited.created_at = now - int64_t{90'000} * invited.id * 1s;
        }
        canvas.open<PnlManageInvites>().SetupRows(friends);
    });
    samples.add("PnlInvitePopup", [](ui::UICanvasManager& canvas) {
        canvas.open<PnlInvitePopup>(ui::Action()).SetupPanelForYourFriendHasJoined({"Octavia Minor", "Decimus Brutus"});
    });
    samples.add("PnlInvitePopup, aurei", [](ui::UICanvasManager& canvas) {
        canvas.open<PnlInvitePopup>(ui::Action()).SetupPanelForInviterReceivedVavurod(/*amount=*/60);
    });
}

void addArrivals(ui::Samples& samples)
{
    samples.add("pnlReward, purchase", [](ui::UICanvasManager& canvas) { showPurchase(canvas, /*aurei=*/525); });
    samples.add("pnlReward, registration",
                [](ui::UICanvasManager& canvas) { showRegistrationRewards(canvas, /*wasGuest=*/true); });
}

}

void samples_store(ui::Samples& samples)
{
    addInvitations(samples);
    addArrivals(samples);
    addCards(samples);
    samples.add("BehaviourCardInformationPanel", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        const std::vector<int32_t> threeOfEachKind(toInt(Cards::MAX_CARD_TYPES), 3);
        canvas.client.cardCollection.takeOver({.command = ProfileCommands::GetCards, .cardCounts = threeOfEachKind});
        canvas.open<BehaviourCardInformationPanel>(Cards(601));
    });
    samples.add("PnlOpenedCards", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        constexpr int kPackID = 4;
        canvas.open<PnlOpenedCards>(std::vector{Cards(601), Cards(1202), Cards(304), Cards(1451), Cards(1382)},
                                    kPackID);
    });
    for (const auto& [name, section] :
         {std::pair("PnlStorefront", ui::ShopPanelSubPanels::storefront_DailyCardPacks),
          {"PnlStorefront, packs", ui::ShopPanelSubPanels::storefront_CardPacks},
          {"PnlStorefront, opening", ui::ShopPanelSubPanels::openCardPacks},
          {"PnlStorefront, aurei", ui::ShopPanelSubPanels::storefront_Vavurod},
          {"PnlStorefront, codes", ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption},
          {"PnlStorefront, friends", ui::ShopPanelSubPanels::storefront_InviteAFriend}})
        samples.add(name, [section = section](ui::UICanvasManager& canvas) { openShop(canvas, section); });
    for (const auto& [name, page] : {std::pair("SubPnlCardPacks", PnlStorefront::Page::CardPacks),
                                     {"PnlStorefront, daily cards on the table", PnlStorefront::Page::DailyCards}})
        samples.add(name, [page = page](ui::UICanvasManager& canvas) {
            openShop(canvas, ui::ShopPanelSubPanels::none).turnTo(page);
        });
    samples.add("PurchasePacks", [](ui::UICanvasManager& canvas) { openPurchase(canvas, kAurei); });
    samples.add("PurchasePacks, too expensive",
                [](ui::UICanvasManager& canvas) { openPurchase(canvas, /*aurei=*/10); });
    samples.add("PnlStorefront, guest", [](ui::UICanvasManager& canvas) {
        canvas.client.user.IsGuestAccount = true;
        openShop(canvas, ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption);
    });
    samples.add("PnlStorefront, sold aurei", [](ui::UICanvasManager& canvas) {
        openShop(canvas, ui::ShopPanelSubPanels::storefront_Vavurod);
        canvas.find<StorefrontVavurodPanel>()->startSelling("https://example.com/");
    });
    samples.add("pnlReward", [](ui::UICanvasManager& canvas) {
        canvas.open<pnlReward>(
            ui::Reward{.advisor = AdvType::milt,
                       .heading = "Code redeemed",
                       .closing = "Well done. Here is your prize.",
                       .goods = {{Commodities::fakeCardpoints, 120}, {Commodities::fakeVavurod, 40}},
                       .cards = {{Cards(1349), 1}, {.card = Cards(641), .count = 3, .isPlayedAtOnce = true}},
                       .packs = {{CardPacksEnum::Premium, 2}},
                       .toppers = {ForumTopperIDs::alphaGold},
                       .button = "Claim prize"});
    });
    samples.add("pnlReward, goods", [](ui::UICanvasManager& canvas) {
        canvas.open<pnlReward>(ui::Reward{
            .advisor = AdvType::bldr,
            .heading = "Fresh water quest",
            .text = "The wells are full again, governor, and so are the taverns. Take this for your trouble.",
            .goods = {{Commodities::Wood, 1250}, {Commodities::Stone, 800}, {Commodities::Prestige, 60}}});
    });
}
