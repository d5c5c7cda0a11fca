#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "client/world/ServerClock.h"
#include "model/empire/EmpireFile.h"
#include "model/rules/SkinEnums.h"
#include "net/AccountAnswer.h"
#include "screens/store/BehaviourCardInformationPanel.h"
#include "screens/store/BehaviourTradeCardPanel.h"
#include "screens/store/EpochTutorialPanel.h"
#include "screens/store/Occasions.h"
#include "screens/store/PnlCards.h"
#include "screens/store/PnlEpochInfo.h"
#include "screens/store/PnlEpochRewards.h"
#include "screens/store/PnlEpochsScreen.h"
#include "screens/store/PnlInvitePopup.h"
#include "screens/store/PnlManageInvites.h"
#include "screens/store/PnlOpenedCards.h"
#include "screens/store/PnlStorefront.h"
#include "screens/store/PreEndOfWorldPanel.h"
#include "screens/store/PurchasePacks.h"
#include "screens/store/StorefrontVavurodPanel.h"
#include "screens/store/pnlReward.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

/// Cards of every kind, some packs, and two of five daily slots.
void fillCollection(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    CardCollection& held = canvas.client.cardCollection;
    AccountAnswer cards;
    cards.command = ProfileCommands::GetCards;
    cards.cards.assign(1690, 0);
    int count = 0;
    for (const CardDefinitionData& card : getAllCards())
        if (card.available && ++count % 7 == 0) cards.cards[size_t(toInt(card.cardType))] = 1 + count % 12;
    held.takeOver(cards);

    AccountAnswer packs;
    packs.command = ProfileCommands::GetCardPacks;
    packs.cardPacks = {{1, 4}, {2, 1}, {4, 12}};
    held.takeOver(packs);

    AccountAnswer catalogue;
    catalogue.command = ProfileCommands::GetCardPackCatalogue;
    for (const char* name : {"RANDOM PACK", "PREMIUM PACK", "SUPER RANDOM", "ULTIMATE RANDOM PACK", "MILITARY PACK",
                             "SUPER PREMIUM PACK"}) {
        auto& entry = catalogue.cardPackCatalogue.emplace_back();
        entry.id = int32_t(catalogue.cardPackCatalogue.size());
        entry.price = 20 * entry.id;
        entry.name = name;
    }
    held.takeOver(catalogue);

    AccountAnswer daily;
    daily.command = ProfileCommands::GetFreeCardsStatus;
    daily.freeCardsInfo.emplace().now = 1'893'456'000;
    ZelcorFreeCards& slots = daily.freeCardsInfo->slots.emplace();
    slots.card1.emplace().unlocked = slots.card2.emplace().unlocked = true;
    slots.card2->last_claimed = daily.freeCardsInfo->now - 8'000;
    held.takeOver(daily);
    client.user.rank = std::max(client.user.rank, 40);
    client.user.setVavurod(1'240);
}

void playSome(Client& client)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    client.user.accountCards.clear();
    for (const int type : {1262, 1321, 1452, 1480, 1672}) {
        InPlayAccountCard& card = client.user.accountCards.emplace_back();
        card.cardType = Cards(type);
        card.endTime = now.plusSeconds(type == 1480 ? int64_t{100} * 365 * 86'400 : int64_t{1700} * (type % 100));
    }
}

/// An archive with cards to sell, and points to buy some.
void openCards(ui::UICanvasManager& canvas)
{
    fillCollection(canvas);
    playSome(canvas.client);
    canvas.client.user.cardPoints = 2'400;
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
    samples.add(
        "SubPnlCardsInPlay", [buttons](UICanvasManager& canvas) { press(canvas, buttons + "btnCardsInPlay"); },
        openCards);
    for (const auto& [name, mode] : {std::pair("BehaviourTradeCardPanel, selling", "btnSellMode"),
                                     {"BehaviourTradeCardPanel, buying", "btnBuyMode"}})
        samples.add(
            name, [button = buttons + mode](UICanvasManager& canvas) { press(canvas, button), chooseCards(canvas); },
            openCards);
    samples.add(
        "CardTradeCheckoutPanel", [buttons](UICanvasManager& canvas) { press(canvas, buttons + "btnCheckout"); },
        [buttons](UICanvasManager& canvas) {
            openCards(canvas);
            press(canvas, buttons + "btnSellMode"), chooseCards(canvas);
        });
}

/// The houses compete in the world's fifth epoch.
void startRace(Client& client)
{
    EmpireChanges world;
    constexpr int32_t glory[] = {12'345, 860, 9'120, 0, 2'750, 41, 12'900};
    for (int god = 0; god < toInt(SenateGods::none); ++god) {
        House& house = world.houses.emplace_back();
        house.HouseID = god;
        house.Points = glory[god];
        house.YesterdaysGlory = glory[god] / 9;
        house.GloryMultiplier = god == 2 ? 1.2F : 1;
        house.RoundsWon = god % 3;
        house.EpochsWon = god % 2;
    }
    importHousesAndAlliances(world, client.things);
    client.user.gloryRoundEndDate = client.serverClock.getCurrentSystemTime().plusSeconds(400'000);
    client.user.worldName = "Aquila";
    GameSettingsDataCore& settings = client.user.gameSettingsData.emplace();
    settings.currentEpoch = 5;
    settings.currentRound = 3;
    settings.numRoundsPerEpoch = {{6, 6, 6, 6, 6, 6, 6}};
}

ZelcorEpochBundlesData sampleBundles()
{
    ZelcorEpochBundlesData bundles;
    int id = 0;
    for (auto* tier : {&bundles.gold, &bundles.silver, &bundles.bronze, &bundles.stone})
        for (const char* name : {"Spoils of war", "The merchant's share", "A full purse"}) {
            ZelcorEpochRewardBundle& bundle = (*tier ? **tier : tier->emplace()).emplace_back();
            bundle.bundleID = ++id;
            bundle.bundleName = name;
            if (id % 3 != 1) bundle.vavurod = 100 * id;
            if (id % 3 != 2) bundle.cardPoints = 150 * id;
            if (id % 3 != 0) bundle.packsAndAmounts = {{{{}, "MILITARY PACK", 5, 4}, {{}, "PREMIUM PACK", 2, 2}}};
        }
    return bundles;
}

void giveEpochPrizes(Client& client, bool isDue)
{
    startRace(client);
    ZelcorEpochRewardsData& epochs = client.user.epochRewardsData.emplace();
    epochs.current.emplace().bundles = sampleBundles();
    client.user.hasEpochRewardToClaim = isDue;
    if (!isDue) return;
    ZelcorPreviousEpochRewardsData& previous = epochs.previous_epoch.emplace();
    previous.tier = "silver";
    previous.position = 2;
    previous.house = 4;
    previous.bundles = sampleBundles();
    ZelcorPreviousEpochHousesData& houses = previous.houses.emplace();
    houses.gold = {{6}};
    houses.silver = {{4}};
    houses.bronze = {{2}};
    houses.stone = {{0, 1, 3, 5}};
}

void addEpochs(ui::Samples& samples)
{
    samples.add("PnlEpochsScreen", [](ui::UICanvasManager& canvas) {
        startRace(canvas.client);
        canvas.open<PnlEpochsScreen>();
        if (auto* guide = canvas.find<EpochTutorialPanel>()) guide->DestroyPanel();  // only newcomers see it
    });
    samples.add("PnlEpochsScreen, new", [](ui::UICanvasManager& canvas) {
        EmpireChanges world;
        for (int god = 0; god < toInt(SenateGods::none); ++god) world.houses.emplace_back().HouseID = god;
        importHousesAndAlliances(world, canvas.client.things);
        canvas.open<PnlEpochsScreen>();
    });
    samples.add("EpochTutorialPanel", [](ui::UICanvasManager& canvas) { canvas.open<EpochTutorialPanel>(); });
    samples.add("PnlEpochInfo", [](ui::UICanvasManager& canvas) { canvas.open<PnlEpochInfo>(); });
    samples.add("PnlEpochInfo, all", [](ui::UICanvasManager& canvas) {
        startRace(canvas.client);
        auto& panel = canvas.open<PnlEpochInfo>();
        ui::Button(ui::Item(&panel.fader()), "mainPanel/Content/btnInfoRound").press();
    });
    samples.add("PreEndOfWorldPanel", [](ui::UICanvasManager& canvas) {
        startRace(canvas.client);
        canvas.open<PreEndOfWorldPanel>(ui::Action());
    });
    for (const auto& [name, isDue, view] : {std::tuple("PnlEpochRewards", false, 0),
                                            {"PnlEpochRewards, due", true, 0},
                                            {"PnlEpochRewards, bundles", true, 1},
                                            {"PnlEpochRewards, contents", true, 2}})
        samples.add(name, [isDue = isDue, view = view](ui::UICanvasManager& canvas) {
            giveEpochPrizes(canvas.client, isDue);
            canvas.open<PnlEpochRewards>().show(view);
        });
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
            invited.created_at = now.plusSeconds(-int64_t{90'000} * invited.id);
        }
        canvas.open<PnlManageInvites>().SetupRows(friends);
    });
    samples.add("PnlInvitePopup", [](ui::UICanvasManager& canvas) {
        canvas.open<PnlInvitePopup>(ui::Action()).SetupPanelForYourFriendHasJoined({"Octavia Minor", "Decimus Brutus"});
    });
    samples.add("PnlInvitePopup, aurei", [](ui::UICanvasManager& canvas) {
        canvas.open<PnlInvitePopup>(ui::Action()).SetupPanelForInviterReceivedVavurod(60);
    });
}

void addOccasions(ui::Samples& samples)
{
    samples.add("pnlReward, region",
                [](ui::UICanvasManager& canvas) { greetInRegion(canvas, ProvinceZones::region1Homeland); });
    samples.add("pnlReward, purchase", [](ui::UICanvasManager& canvas) { showPurchase(canvas, 525); });
    samples.add("pnlReward, registration", [](ui::UICanvasManager& canvas) { showRegistrationRewards(canvas, true); });
}

}

void samples_store(ui::Samples& samples)
{
    addEpochs(samples);
    addInvitations(samples);
    addOccasions(samples);
    addCards(samples);
    samples.add("BehaviourCardInformationPanel", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        AccountAnswer cards;
        cards.command = ProfileCommands::GetCards;
        cards.cards.assign(1690, 3);
        canvas.client.cardCollection.takeOver(cards);
        canvas.open<BehaviourCardInformationPanel>(Cards(601));
    });
    samples.add("PnlOpenedCards", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        canvas.open<PnlOpenedCards>(std::vector{601, 1202, 304, 1451, 1382}, 4);
    });
    for (const auto& [name, page] :
         {std::pair("PnlStorefront", ui::ShopPanelSubPanels::storefront_DailyCardPacks),
          {"PnlStorefront, packs", ui::ShopPanelSubPanels::storefront_CardPacks},
          {"PnlStorefront, opening", ui::ShopPanelSubPanels::openCardPacks},
          {"PnlStorefront, aurei", ui::ShopPanelSubPanels::storefront_Vavurod},
          {"PnlStorefront, codes", ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption},
          {"PnlStorefront, friends", ui::ShopPanelSubPanels::storefront_InviteAFriend}})
        samples.add(name, [page = page](ui::UICanvasManager& canvas) {
            fillCollection(canvas);
            canvas.open<PnlStorefront>(page, ui::Action(), ui::Action());
        });
    for (const auto& [name, page] : {std::pair("SubPnlCardPacks", PnlStorefront::Page::cardPacks),
                                     {"PnlStorefront, daily cards on the table", PnlStorefront::Page::dailyCards}})
        samples.add(name, [page = page](ui::UICanvasManager& canvas) {
            fillCollection(canvas);
            canvas.open<PnlStorefront>(ui::ShopPanelSubPanels::none, ui::Action(), ui::Action()).turnTo(page);
        });
    samples.add("PurchasePacks", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        auto& shop =
            canvas.open<PnlStorefront>(ui::ShopPanelSubPanels::storefront_CardPacks, ui::Action(), ui::Action());
        canvas.openIn<PurchasePacks>(ui::Item(&shop.fader(), "mainPanel/Content/purchase"),
                                     canvas.client.cardCollection.cardPackCatalogue().front());
    });
    samples.add("PnlStorefront, guest", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        canvas.client.user.IsGuestAccount = true;
        canvas.open<PnlStorefront>(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption, ui::Action(),
                                   ui::Action());
    });
    samples.add("PnlStorefront, sold aurei", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        canvas.open<PnlStorefront>(ui::ShopPanelSubPanels::storefront_Vavurod, ui::Action(), ui::Action());
        canvas.find<StorefrontVavurodPanel>()->sellAt("https://example.com/");
    });
    samples.add("pnlReward", [](ui::UICanvasManager& canvas) {
        ui::Reward reward;
        reward.advisor = AdvType::milt;
        reward.heading = "Code redeemed";
        reward.closing = "Well done. Here is your prize.";
        reward.button = "Claim prize";
        reward.packs = {{CardPacksEnum::Premium, 2}};
        reward.cards = {{Cards(1349), 1}, {Cards(641), 3, true}};
        reward.toppers = {toInt(ForumTopperIDs::alphaGold)};
        reward.goods = {{Commodities::fakeCardpoints, 120}, {Commodities::fakeVavurod, 40}};
        canvas.open<pnlReward>(reward);
    });
    samples.add("pnlReward, goods", [](ui::UICanvasManager& canvas) {
        ui::Reward reward;
        reward.advisor = AdvType::bldr;
        reward.heading = "Fresh water quest";
        reward.text = "The wells are full again, governor, and so are the taverns. Take this for your trouble.";
        reward.goods = {{Commodities::Wood, 1250}, {Commodities::Stone, 800}, {Commodities::Prestige, 60}};
        canvas.open<pnlReward>(reward);
    });
}
