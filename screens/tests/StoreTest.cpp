#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "loc/texts/Error.h"
#include "model/city/CityCards.h"
#include "net/AccountAnswer.h"
#include "screens/epochs/Occasions.h"
#include "screens/store/BehaviourTradeCardPanel.h"
#include "screens/store/CardPlay.h"
#include "screens/store/PnlCards.h"
#include "screens/store/PnlManageInvites.h"
#include "screens/store/PnlStorefront.h"
#include "screens/store/SubPnlCardPacks.h"
#include "screens/store/pnlReward.h"
#include "screens/tests/AccountAtDesk.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/HeldInput.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/tests/Messages.h"

#include <QTemporaryDir>

#include <gmock/gmock.h>

#include <array>
#include <fstream>

using testing::HasSubstr;
using StoreOfAccount = AccountAtDesk;

namespace {

/// Two rewards are shown one after the other, and each calls its action once.
TEST(Store, rewardsWaitForEachOther)
{
    FullDesk desk;
    std::string happened;
    for (const char* name : {"first", "second"}) {
        constexpr Cards kBusyHands{1};
        constexpr Cards kUnknownCard{1689};
        // Empty amounts, unknown cards and unknown packs aren't shown. Currencies come last.
        desk.canvas.to<ui::ways::Store>().OpenRewardPanel(
            {.heading = name,
             .goods = {{Commodities::fakeCardpoints, 5}, {Commodities::Wood, 10}, {Commodities::Stone, 0}},
             .cards = {{kBusyHands, 2}, {kUnknownCard, 1}},
             .packs = {{CardPacksEnum::None, 1}, {CardPacksEnum::Premium, 1}},
             .onClosed = [&happened, name] { happened += std::string(name) + " "; }});
    }
    for (const char* name : {"first", "second"}) {
        auto* popup = desk.canvas.find<pnlReward>();
        ASSERT_TRUE(popup) << name;
        const ui::Item root(&popup->fader());
        EXPECT_EQ(ui::Label(root, "mainPanel/Content/imgHeader/txtHeader").text().toStdString(), name);
        QStringList names;
        for (const QVariant& prize : root.value("prizes").toList()) names << prize.toMap()["name"].toString();
        EXPECT_EQ(names.join(", "), "Wood, Senatorial pack, Busy hands, Card points");
        ASSERT_TRUE(waitUntilOpen(*popup));
        ui::Button(root, "mainPanel/Content/btnClaimReward").press();
        ASSERT_TRUE(waitFor([&] { return happened.find(name) != happened.npos; }));
    }
    EXPECT_EQ(happened, "first second ");
    EXPECT_FALSE(desk.canvas.find<pnlReward>());
}

/// The question must not cover the rewards that the player still has to read.
TEST(Store, newcomersAreAskedForFeedbackAfterAllRewards)
{
    FullDesk desk;
    welcomeToRegion(desk.canvas, ProvinceZones::region1Homeland);  // shows a reward, then asks for feedback
    desk.canvas.to<ui::ways::Store>().OpenRewardPanel({.heading = "Purchase complete"});
    for (int numRead = 0; numRead < 2; ++numRead) {
        QTest::qWait(50);
        EXPECT_FALSE(desk.canvas.find<ui::BehaviourQuestionPanel>()) << numRead;
        ASSERT_TRUE(waitFor([&] { return desk.canvas.find<pnlReward>(); })) << numRead;
        desk.canvas.find<pnlReward>()->DestroyPanel();
    }
    EXPECT_TRUE(waitFor([&] { return desk.canvas.find<ui::BehaviourQuestionPanel>(); }));
}

/// A player who opens two packs quickly gets the second answer while the first cards still lie face down.
TEST(Store, theCardsOfTwoPacksAreShownTogether)
{
    FullDesk desk;
    const auto shown = [&] { return desk.canvas.find("PnlOpenedCards")->fader().property("cards").toList(); };
    const std::vector<Cards> cards = allBetween(Cards(1), Cards(5));
    for (const int expected : {5, 10}) {
        desk.client.cardCollection.opened(cards, 1);
        EXPECT_EQ(shown().size(), expected);
    }
    for (int i = 0; i < 10; i += 2) EXPECT_EQ(shown()[i], shown()[i + 1]) << "equal cards lie side by side";
    ui::Item(&desk.canvas.find("PnlOpenedCards")->fader()).set("numFaceDown", 0);
    desk.client.cardCollection.opened(cards, 1);
    EXPECT_EQ(shown().size(), 5) << "the player has seen the others";
}

/// Without the friend the player loses the aurei for the invitation.
TEST(Store, asksBeforeAnInvitedFriendIsRemoved)
{
    FullDesk desk;
    auto& panel = desk.canvas.open<PnlManageInvites>();
    const InvitedFriendsData invitation{.id = 7, .invitee_username = "Livia", .allow_delete = true};
    panel.SetupRows({invitation});
    ui::Item(&panel.fader(), "mainPanel/Content/invitations").call("act", 0, 0);  // the cross in the row
    EXPECT_THAT(questionText(desk.canvas), HasSubstr("Livia"));
}

/// The friend has settled in since the list was loaded, or was removed on another device.
TEST_F(StoreOfAccount, aRefusedRemovalLoadsTheFriendsAgain)
{
    logIn("Anna");
    auto& panel = desk.canvas.open<PnlManageInvites>();
    update();
    const InvitedFriendsData formerFriend{.id = 7, .allow_delete = true};
    panel.SetupRows({formerFriend});
    const ui::Item table(&panel.fader(), "mainPanel/Content/invitations");
    const auto numShown = [&] { return ui::RowsModel::of(ui::Item(table, "rows")).rowCount(); };
    ASSERT_EQ(numShown(), 1);
    table.call("act", 0, 0);
    pressAnswer(desk.canvas);
    update();
    EXPECT_EQ(numShown(), 0);
}

TEST_F(StoreOfAccount, invitedFriendsDontLoadForEverIfTheirListIsLost)
{
    logIn("Anna");
    http.loseAnswers("/api/player/zelcor/invite-friend/list");
    const ui::Item rows(&desk.canvas.open<PnlManageInvites>().fader(), "mainPanel/Content/invitations/rows");
    EXPECT_TRUE(rows.value("loading").toBool());
    update();
    EXPECT_FALSE(rows.value("loading").toBool());
    EXPECT_EQ(rows.value("emptyText").toString(), "") << "the player may have invited friends";
}

/// The digits 0, 2 and 5 mean 25 packs. Cost and result are green while the player can afford them.
TEST(Store, digitsSetTheNumberOfPacks)
{
    FullDesk desk;
    desk.client.cardCollection.takeOver({.command = ProfileCommands::GetCardPackCatalogue,
                                         .cardPackCatalogue = {{.id = 1, .price = 40, .name = "RANDOM PACK"}}});
    desk.client.user.setVavurod(1000);

    auto& shop = desk.canvas.open<PnlStorefront>(ui::ShopPanelSubPanels::none, ui::Action(), ui::Action());
    ASSERT_TRUE(waitUntilOpen(shop));
    desk.tap(shop.GetToggleButtonFromSide("CardPacks"));
    const ui::Item counter(&desk.canvas.find<SubPnlCardPacks>()->fader(), "LeftSide");
    const ui::Button buy(counter, "btnBuy");
    const auto turn = [&](const char* arrow, int times) {
        for (int tap = 0; tap < times; ++tap) desk.tap(ui::Item(ui::Item(counter, "Stepper"), arrow));
    };
    const auto infoText = [&] { return ui::Label(counter, "txtPlayerInfo").text().toStdString(); };

    turn("1s/btnDown", 1);  // from one pack to none
    EXPECT_THAT(infoText(), testing::Not(HasSubstr("<color")));
    EXPECT_FALSE(buy.get()->isEnabled());
    turn("10s/btnUp", 2);
    turn("1s/btnUp", 5);
    EXPECT_THAT(infoText(), HasSubstr("<color=#00FF00> (-1,000)"));
    EXPECT_THAT(infoText(), HasSubstr("<color=#00FF00> (+25)"));
    EXPECT_TRUE(buy.get()->isEnabled());
    EXPECT_TRUE(ui::Item(counter, "cardpackcontainer/contAdditionalPacks").isShown());

    desk.client.user.setVavurod(999);
    // The text is only renewed when the number changes, so the number goes up and back to 25.
    turn("100s/btnUp", 1);
    turn("100s/btnDown", 1);
    EXPECT_THAT(infoText(), HasSubstr("<color=#FF0000> (-1,000)"));
    EXPECT_FALSE(buy.get()->isEnabled());
}

void fillInRegistration(const ui::Item& form)
{
    for (const auto& [field, text] : {std::pair("username", "Hannah"),
                                      {"password", "secret"},
                                      {"email1", "hannah@example.org "},  // phones add a blank to a suggestion
                                      {"email2", "hannah@example.org"}})
        ui::Input(ui::Item(form, field), "InputF").setText(text);
}

TEST(Store, aGuestCanFillInTheForm)
{
    FullDesk desk;
    desk.client.user.IsGuestAccount = true;
    desk.canvas.to<ui::ways::Store>().OpenRegistrationForm();
    const ui::Item form(&desk.canvas.find("StorefrontRegisterPanel")->fader());
    const ui::Label heading(form, "txtHeading");
    EXPECT_TRUE(heading.isShown());
    EXPECT_FALSE(heading.text().isEmpty());

    // There is only one field for the password, so it can be made visible. A wrong value can be cleared.
    const ui::Item password(form, "password/InputF");
    const QVariant hidden = password.value("echoMode");
    ui::Item(password, "btnEye").set("checked", true);
    EXPECT_NE(password.value("echoMode"), hidden);
    const ui::Item name(form, "username");
    const ui::Input input(name, "InputF");
    input.setText("X");
    input.call("textEdited");
    EXPECT_EQ(name.value("error").toString(), "4 characters at least");
    ui::Button(input, "btnClear").press();
    EXPECT_EQ(input.text(), "");

    // The form is only sent together with the guest's key. Without it the new account wouldn't get the guest's city.
    fillInRegistration(form);
    ui::Input(form, "email2/InputF").call("textEdited");
    EXPECT_TRUE(ui::Item(form, "email1").value("isValid").toBool());
    const ui::Button confirm(form, "btnConfirm");
    for (const bool isKeyThere : {false, true}) {
        if (isKeyThere) desk.client.credentials.write(kGuestKeyName, "key");
        confirm.press();
        EXPECT_EQ(confirm.isSent(), isKeyThere);
    }
}

/// A player who closes the window to read the email isn't told that something would be lost.
TEST_F(StoreOfAccount, aFormThatWasAcceptedHoldsNoInput)
{
    client.showMessage = [](const std::string&, const std::string&, const ui::Action& closed) { closed(); };
    logInAsGuest();
    desk.canvas.to<ui::ways::Store>().OpenShop(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption);
    auto& page = desk.canvas.find("StorefrontRegisterPanel")->fader();
    ui::Button(&page, "btnRegister").press();
    fillInRegistration(&page);
    EXPECT_TRUE(ui::holdsInput(&page));
    ui::Button(&page, "btnConfirm").press();
    update();
    EXPECT_EQ(client.settings.text(kUserName), "Hannah");
    EXPECT_FALSE(ui::holdsInput(&page));
}

TEST_F(StoreOfAccount, aRefusedCodeHoldsNoInput)
{
    logIn("Anna");
    desk.canvas.to<ui::ways::Store>().OpenShop(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption);
    auto& page = desk.canvas.find("StorefrontRegisterPanel")->fader();
    const ui::Input code(&page, "offerCode/InputF");
    const auto type = [&](const char* text) {
        code.setText(text);
        code.call("textEdited");
    };
    type("SATURNALYA");
    EXPECT_TRUE(ui::holdsInput(&page));
    ui::Button(&page, "btnEnter").press();
    update();
    EXPECT_EQ(code.text(), "SATURNALYA");
    EXPECT_FALSE(ui::holdsInput(&page));
    type("SATURNALIA");
    EXPECT_TRUE(ui::holdsInput(&page));
    // The refusal of this code doesn't concern the next one.
    ui::Button(&page, "btnEnter").press();
    type("LUPERCALIA");
    update();
    EXPECT_TRUE(ui::holdsInput(&page));
}

/// The player closes the shop before the answers arrive.
TEST_F(StoreOfAccount, aClosedShopStillTellsOfGiftsAndRegistrations)
{
    const QTemporaryDir folder;
    world.worlds.offerCodes.file = folder.filePath("gifts.tsv").toStdString();
    std::ofstream(world.worlds.offerCodes.file) << "code\tfrom\tuntil\tuses\taurei\tcardPoints\tcards\tpacks\ttoppers\n"
                                                   "SATURNALIA\t\t\t\t100\t\t601 2\t\t1016\n";
    client.showMessage = [](const std::string&, const std::string&, const ui::Action& closed) { closed(); };
    logInAsGuest();
    const auto openPage = [&] {
        desk.canvas.to<ui::ways::Store>().OpenShop(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption);
        return ui::Item(&desk.canvas.find("StorefrontRegisterPanel")->fader());
    };
    const auto sendAndClose = [&](const ui::Item& button) {
        ui::Button(button).press();
        desk.canvas.find<PnlStorefront>()->DestroyPanel();
        update();
    };
    ui::Item page = openPage();
    ui::Input(page, "offerCode/InputF").setText("SATURNALIA");
    sendAndClose(ui::Item(page, "btnEnter"));
    EXPECT_TRUE(desk.canvas.find<pnlReward>());

    page = openPage();
    fillInRegistration(page);
    sendAndClose(ui::Item(page, "btnConfirm"));
    EXPECT_TRUE(desk.canvas.find("BehaviourInformationPanel"));
}

TEST_F(StoreOfAccount, aDailyCardIsShownThoughTheShopHasClosed)
{
    logIn("Anna");
    client.cardCollection.refresh();
    update();
    ASSERT_EQ(client.cardCollection.secondsUntilDailyCards().front(), 0);
    desk.canvas.to<ui::ways::Store>().OpenShop(ui::ShopPanelSubPanels::storefront_DailyCardPacks);
    auto& shop = *desk.canvas.find<PnlStorefront>();
    emitIndex(&shop.fader(), "slotTapped", 0);
    shop.DestroyPanel();
    update();
    EXPECT_TRUE(desk.canvas.find<pnlReward>());
}

struct CardsAtDesk : PlayerAtDesk {
    void SetUp() override
    {
        PlayerAtDesk::SetUp();
        openHome();
    }
    /// Gives the player `count` cards of each of the first types.
    void giveCards(size_t numTypes, int count)
    {
        client.cardCollection.takeOver(
            {.command = ProfileCommands::GetCards, .cardCounts = std::vector<int32_t>(numTypes, count)});
    }
};

/// A card that saves a day can be played for work that only takes ten more minutes. The rest of the day would be lost.
TEST_F(CardsAtDesk, asksBeforeMostOfTheSavedTimeIsLost)
{
    using enum Cards;
    Player& user = client.user;
    player.allowEveryCard();
    Shard& city = shard();
    Building forum = *city.getUserForum(user.userID);
    user.forts.resize(1);
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const Lifetime owner;
    const auto research = [&](std::chrono::seconds remaining) {
        user.currentResearch = Researches::Water_Production;
        user.researchEndTime = now + remaining;
    };
    const auto researchWithQueue = [&](std::chrono::seconds remaining) {
        research(remaining);
        const ResearchQueueItem next{.researchItem = Researches::Silk_Production};
        user.researchQueue = {next};
        user.numCompletedResearches = 50;  // makes the next research long: it uses up the time that the card saves
    };
    const auto build = [&](std::chrono::seconds remaining) {
        forum.set_B5_CompletionTime(city.gameTick() + remaining / 1ms);
    };
    const auto repair = [&](std::chrono::seconds remaining) {
        user.forts.front().repairing = true;
        user.forts.front().repairEndTime = now + remaining;
    };
    const struct {
        Cards card;
        std::function<void(std::chrono::seconds remaining)> work;
        std::chrono::seconds remaining;
        bool isAsked;
    } cases[] = {
        {Research_Completion_Time_Boost_Major_Level_5, research, 10min, true},
        {Research_Completion_Time_Boost_Major_Level_5, research, 13h, false},
        {Research_Completion_Time_Boost_Minor_Level_1, researchWithQueue, 10s, false},
        {Building_Complete_Time_Major_Level_5, build, 10min, true},
        {Building_Complete_Time_Major_Level_5, build, 25h, false},
        {Fort_Build_Completion_Boost_Level_5, repair, 10min, true},
        {Fort_Build_Completion_Boost_Level_5, repair, 3h, false},
    };
    for (const auto& [card, work, remaining, isAsked] : cases) {
        giveCards(size_t(card) + 1, 1);
        work(remaining);
        askAndPlay(desk->canvas, card, owner);
        EXPECT_EQ(takeQuestion(desk->canvas) != "", isAsked) << nameOf(card) << ' ' << remaining / 1min;
        EXPECT_EQ(client.cardCollection.GetCardCount(card), isAsked ? 1 : 0) << nameOf(card) << ' ' << remaining / 1min;
    }
}

/// Choosing cards to cash in takes many taps, and one beside the panel would discard them all.
TEST_F(CardsAtDesk, aTapBesideThePanelKeepsTheCardsForTrade)
{
    giveCards(20, 3);
    auto& panel = desk->canvas.open<PnlCards>(CardCategories::All, ui::Action(), ui::Action());
    ASSERT_TRUE(waitUntilOpen(panel));
    const ui::Item content(&panel.fader(), "mainPanel/Content");
    ui::Button(content, "subPnlViewCards/bottomButtons/btnSellMode").press();
    auto* trade = desk->canvas.find<BehaviourTradeCardPanel>();
    ASSERT_TRUE(trade);
    trade->SetCard(Cards(1));
    const ui::Item page(&trade->fader());
    const QPointF besidePanel(4, 540);
    ui::Button(page, "btnLeft").press();  // adds the card to the trade
    ASSERT_EQ(trade->trade().cards().size(), 1u);
    desk->tap(besidePanel);
    ASSERT_FALSE(panel.isPanelClosing());
    ui::Button(page, "btnRight").press();  // takes it out again
    QTest::qWait(kNoDoubleTap);
    desk->tap(besidePanel);
    EXPECT_TRUE(panel.isPanelClosing());
}

/// The connection may fail, or the cards were used on another machine.
TEST_F(CardsAtDesk, aRefusedTradeKeepsTheChosenCards)
{
    giveCards(20, 3);
    auto& panel = desk->canvas.open<PnlCards>(CardCategories::All, ui::Action(), ui::Action());
    const ui::Item content(&panel.fader(), "mainPanel/Content");
    ui::Button(content, "subPnlViewCards/bottomButtons/btnSellMode").press();
    const std::vector chosen{Cards(1), Cards(1), Cards(4)};
    desk->canvas.find<BehaviourTradeCardPanel>()->add(chosen);
    ui::Button(content, "subPnlViewCards/bottomButtons/btnCheckout").press();
    ui::Button(&desk->canvas.find("CardTradeCheckoutPanel")->fader(), "btnConfirm").press();
    EXPECT_FALSE(desk->canvas.find<BehaviourTradeCardPanel>());
    player.update();  // without a login the account server refuses the trade
    auto* trade = desk->canvas.find<BehaviourTradeCardPanel>();
    ASSERT_TRUE(trade);
    EXPECT_EQ(trade->trade().cards(), chosen);
}

TEST_F(CardsAtDesk, warnsOfAReplacementWithoutEffect)
{
    using enum Cards;
    player.allowEveryCard();
    giveCards(size_t(Explorer_Speed_Boost_Level_2) + 1, 1);
    Player& user = client.user;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    user.accountCards = {{.cardType = Explorer_Speed_Boost_Level_1, .endTime = now + 30min}};
    user.explorerHomes = {shard().ShardID};
    user.explorers = {
        {.ShardID = shard().ShardID, .State = ExplorerStates::Return, .NumExplorers = 1, .EndDate = now + 90min}};
    const Lifetime owner;
    askAndPlay(desk->canvas, Explorer_Speed_Boost_Level_2, owner);
    EXPECT_THAT(takeQuestion(desk->canvas), HasSubstr(Loc::Error::key_CardNeedsCollectorsInTime()));
}

/// A neighbour plays another card for the city while the player thinks about replacing the first.
TEST_F(CardsAtDesk, agreeingToReplaceACardDoesntReplaceAnother)
{
    using enum Cards;
    player.allowEveryCard();
    giveCards(size_t(CityCentre_Hospital_Level_3) + 1, 1);
    Shard& city = shard();
    const Lifetime owner;
    const auto agree = [&] {
        pressAnswer(desk->canvas);
        return client.cardCollection.GetCardCount(CityCentre_Hospital_Level_3) == 0;  // the card has been played
    };
    ASSERT_TRUE(queueCityCard(city, CityCentre_Hospital_Level_1, PlayerID(2)));
    askAndPlay(desk->canvas, CityCentre_Hospital_Level_3, owner);
    ASSERT_TRUE(queueCityCard(city, CityCentre_Hospital_Level_2, PlayerID(3)));
    EXPECT_FALSE(agree()) << "the player must be asked again, about the neighbour's card";
    EXPECT_TRUE(agree());
}

/// While the question about a slot for daily cards is open, another device opens that slot. The next one costs more.
TEST_F(CardsAtDesk, agreeingToOpenASlotOpensNoOther)
{
    client.user.setVavurod(1000);
    const auto openSlots = [&](int count) {
        AccountAnswer status{.command = ProfileCommands::GetFreeCardsStatus};
        ZelcorFreeCards& slots = status.freeCardsInfo.emplace().slots.emplace();
        const std::array all{&slots.card1, &slots.card2, &slots.card3, &slots.card4, &slots.card5};
        for (int slot = 0; slot < int(all.size()); ++slot) all[slot]->emplace().unlocked = slot < count;
        client.cardCollection.takeOver(status);
    };
    openSlots(2);
    auto& shop =
        desk->canvas.open<PnlStorefront>(ui::ShopPanelSubPanels::storefront_DailyCardPacks, ui::Action(), ui::Action());
    /// Returns the path of the request that is sent; empty if there is none.
    const auto requestAfterAgreeing = [&](int slotsOpenMeanwhile) {
        emitIndex(&shop.fader(), "slotTapped", 2);
        openSlots(slotsOpenMeanwhile);
        player.http.path.clear();
        pressAnswer(desk->canvas);
        return player.http.path;
    };
    EXPECT_EQ(requestAfterAgreeing(3), "");
    openSlots(2);
    EXPECT_EQ(requestAfterAgreeing(2), "/free-card/3/unlock");
}

}
