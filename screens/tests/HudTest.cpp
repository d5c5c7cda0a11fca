/*
 * Puts one player of a small simulated world in front of the display that lies over the city map,
 * and checks what is shown, opened, closed or announced. A test changes either the world's records
 * or the client's own copy of them, then polls until the display has caught up, since the client
 * learns of most changes some time later. Where a tap or an event should lead to another panel,
 * the test puts its own function in place of the way there and counts the calls. Messages are
 * compared as the texts built from the same templates, so the tests don't depend on a language.
 */
#include "client/comms/PlayerMail.h"
#include "client/store/CardCollection.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/Comms.h"
#include "loc/texts/Quests.h"
#include "model/actions/Warehouse.h"
#include "model/rules/Reports.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/map/CityMapView.h"
#include "screens/hud/PnlShardMap.h"
#include "screens/profile/OtherPlayerInfoPanel.h"
#include "screens/profile/PnlPlayerInfoAndRankUp.h"
#include "screens/tests/PlayerAtDesk.h"
#include "screens/tutorial/PnlQuests.h"
#include "screens/tutorial/QuestRows.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/panels/BehaviourTooltipFloat.h"
#include "ui/tests/Messages.h"
#include "ui/ways/City.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Login.h"
#include "ui/ways/Scenes.h"
#include "ui/ways/Store.h"
#include "world/maker/Land.h"

#include <QTest>

namespace {

// A wait of this length that ends without news therefore spans at least two looks, so silence
// means that there was nothing to show and not that nobody had looked yet.
constexpr int kSomeUpdates = 2500;  // milliseconds; the display looks for news every second

/// A player in a city, with the display around it.
struct HudDisplay : PlayerAtDesk {
    void SetUp() override
    {
        // Google Test calls only this override, so the base class's preparation has to be called
        // by hand, and before the home city opens.
        PlayerAtDesk::SetUp();
        openHome();
    }
    // The panel is looked up at each call and dereferenced at once, so it must already be on the
    // canvas.
    PnlShardMap& hud() { return *desk->canvas.find<PnlShardMap>(); }
    // Names are paths below the root of this one panel, such as menu/btnMenu; items of other
    // panels need their own panel's root instead.
    ui::Item item(const char* name) { return ui::Item(&hud().fader(), name); }
    // Goes by the text of the timer and not by its visibility: a timer without text means that no
    // attack is announced.
    bool isWarned() { return !ui::Label(item("PvpTimer")).text().isEmpty(); }
    /// Reports what a collector has brought, and how much of it had no room.
    void reportCargo(Commodities goods, int amount, int withoutRoom = 0)
    {
        // The amount includes the part without room: 100 brought with 30 without room is later
        // announced as 70 gained and 30 lost. The report goes into the world's records, so the
        // client still has to learn of it, for example through announceReports().
        Report report;
        report.reportType = ReportTypes::Tax_Collecter_Returned;
        report.reportData1 = toInt(goods);
        report.reportData2 = amount;
        report.reportData3 = withoutRoom;
        world.reports.write(citizen(), report, world.now());
    }
    /// Tells the client that there are new reports.
    void announceReports()
    {
        // The reply carries only a flag and no report, just enough to make the client fetch what
        // the world has written down.
        const CommonReturnData news{.newReports = true};
        client.reports.onReply(news);
    }
};

TEST_F(HudDisplay, hasNoButtonThatLeadsNowhere)
{
    EXPECT_TRUE(item("btnBuild").isShown());
    // The button has to be there exactly when the way to the communications panel has been filled
    // in, whichever is the case at the start.
    EXPECT_EQ(item("menu/btnCommunication").isShown(),
              bool(desk->canvas.to<ui::ways::Comms>().OpenCommunicationsPanel));
    int opened = 0;
    // The generic parameter list accepts whatever arguments the way passes, so the test needn't
    // repeat its signature.
    desk->canvas.to<ui::ways::Comms>().OpenCommunicationsPanel = [&](auto&&...) { ++opened; };
    ui::ShownMap map{.scene = SceneKind::Shard};
    // The way was filled in after the display had been laid out, so the map is shown again before
    // the button is expected.
    hud().showForMap(map);
    ASSERT_TRUE(item("menu/btnCommunication").isShown());
    ui::Button(item("menu/btnCommunication")).press();
    EXPECT_EQ(opened, 1);

    // Far more prestige than a rank needs, so that the end of the world alone decides whether a
    // rank-up is due.
    client.user.prestigeLevel = 1e9;
    for (const bool isWorldEnded : {false, true}) {
        client.user.isWorldEnded = isWorldEnded;
        hud().showForMap(map);
        EXPECT_EQ(item("mySeal").value("isRankUpDue").toBool(), !isWorldEnded);
        // A new panel in each round, so that its property can't be left over from the round
        // before.
        const auto& profile = desk->canvas.openAnew<PnlPlayerInfoAndRankUp>();
        EXPECT_EQ(profile.fader().property("isRankUpDue").toBool(), !isWorldEnded);
    }
    client.user.isWorldEnded = false;

    map.scene = SceneKind::Empire;
    hud().showForMap(map);
    // The three are joined by "or" inside one expectation, so it fails as soon as a single one of
    // them is still visible in the empire.
    EXPECT_FALSE(item("btnBuild").isShown() || item("menu/btnCommunication").isShown() || item("btnLocate").isShown());
}

TEST_F(HudDisplay, aDoubleTapDoesntLeadBackFromTheSenate)
{
    // The replacement does nothing, so no scene changes. The buttons back must be disabled by the
    // press itself, or the second tap of a double tap could land on one of them.
    desk->canvas.to<ui::ways::Scenes>().OpenSenateScene = [] {};
    ui::Button(item("menu/btnSenateScene")).press();
    for (const char* wayBack : {"menu/btnShardScene", "menu/btnEmpireScene"})
        EXPECT_FALSE(item(wayBack).get()->isEnabled()) << wayBack;
}

TEST_F(HudDisplay, makesRoomForPanels)
{
    hud().OpenResources();
    EXPECT_TRUE(item("resources").isShown());
    // The menu is opened through its way and not by the button, so the display has to notice the
    // panel itself and hide both its resources and its menu.
    desk->canvas.to<ui::ways::City>().OpenBuildMenu();
    EXPECT_FALSE(item("resources").isShown() || item("menu/btnMenu").isShown());
    ui::Button(item("btnBuild")).press();  // closes the menu
    EXPECT_FALSE(desk->canvas.findOpen<PnlBuild>());
    EXPECT_TRUE(item("menu/btnMenu").isShown());

    auto& question = ui::CreateQuestionPanel(desk->canvas, {});
    EXPECT_FALSE(hud().fader().blocksInput()) << "the question takes all taps";
    // The question is removed without an answer; the display must take input again however the
    // question ends.
    question.DestroyPanel();
    EXPECT_TRUE(hud().fader().blocksInput());
}

TEST_F(HudDisplay, showsTheGiftsOfARankThoughTheProfileHasClosed)
{
    // The world's record and the client's copy get the same values, so that both agree that the
    // rank is due and costs nothing.
    for (Player* record : bothRecords(citizen(), client)) {
        record->prestigeLevel = 1e9;
        record->coinBase = 0;  // no coins would be lost, so no question is asked
    }
    auto& profile = desk->canvas.open<PnlPlayerInfoAndRankUp>();
    ui::Button(&profile.fader(), "mainPanel/Content/btnRankUp").press();
    // The order matters: the profile is gone before the update lets the client go on, so the panel
    // with the gifts can't rely on the profile to open it.
    profile.DestroyPanel();
    player.update();
    EXPECT_TRUE(desk->canvas.find("PnlRankUpUnlocks"));
}

TEST_F(HudDisplay, onAPhoneTheEpochMakesRoomForTheProfile)
{
    desk->view.resize(844, 390);
    // The low layout follows the new window size with a delay, and the checks below only mean
    // something once it is in force.
    ASSERT_TRUE(waitFor([&] { return hud().fader().property("isLow").toBool(); }));
    item("EpochBanner").set("shown", true);
    EXPECT_TRUE(item("EpochBanner").isShown());
    desk->canvas.open<PnlPlayerInfoAndRankUp>();
    EXPECT_TRUE(item("mySeal").isShown());
    EXPECT_FALSE(item("EpochBanner").isShown());
}

TEST_F(HudDisplay, onAPhoneItsButtonsDontCoverThePlacesOfAnotherPlayer)
{
    desk->view.resize(844, 390);
    ASSERT_TRUE(waitFor([&] { return hud().fader().property("isLow").toBool(); }));
    const auto& profile = desk->canvas.open<OtherPlayerInfoPanel>(client.user.userID);
    const QRectF places = desk->canvas.areaOf({&profile.fader(), "mainPanel/Content/suburbsInlayScroll"});
    // Coordinates grow downwards in Qt, so a smaller bottom edge means that the places end above
    // the button.
    EXPECT_LT(places.bottom(), desk->canvas.areaOf(item("menu/btnEmpireScene")).top());
}

/// After the pointer has moved the zoom, the arrow keys still belong to the map.
TEST_F(HudDisplay, theZoomTakesNoKeysAfterATap)
{
    const ui::Item zoom(hud().fader().findChild<QQuickItem*>("ZoomSlider"));
    const double start = zoom.value("value").toDouble();
    desk->tap(zoom);
    // Without this, a tap that missed the slider would leave the focus alone too, and the next
    // check would prove nothing.
    ASSERT_NE(zoom.value("value").toDouble(), start);
    EXPECT_FALSE(zoom.get()->hasActiveFocus());
}

TEST_F(HudDisplay, escapeClosesDetailsThenGoodsThenAsksForSettings)
{
    // Each Escape may close just one layer, the details before the goods. The count must still be
    // 0 after two presses, and reach 1 at the third.
    int timesOpened = 0;  // the settings
    desk->canvas.to<ui::ways::Login>().OpenSettingsPanel = [&] { ++timesOpened; };
    hud().OpenResources();
    hud().OpenInfo(InfoType::none, Commodities::Wood);
    EXPECT_TRUE(item("pnlInfo").isShown());
    desk->press(Qt::Key_Escape);
    EXPECT_FALSE(item("pnlInfo").isShown());
    EXPECT_TRUE(item("resources").isShown());
    desk->press(Qt::Key_Escape);
    EXPECT_FALSE(item("resources").isShown());
    EXPECT_EQ(timesOpened, 0);
    desk->press(Qt::Key_Escape);
    EXPECT_EQ(timesOpened, 1);
}

TEST_F(HudDisplay, theAdvisorsListStaysBeneathAPrizeAndTakesThePlaceOfReports)
{
    desk->canvas.to<ui::ways::Comms>().OpenReportsPanel();
    auto& advisors = *desk->canvas.find<PnlQuests>();
    const ui::Item list(&advisors.fader(), "QuestsList");
    advisors.OpenCloseAdvisorsPanel();
    EXPECT_FALSE(desk->canvas.findOpen("PnlReports"));
    desk->canvas.to<ui::ways::Store>().OpenRewardPanel({});
    desk->press(Qt::Key_Escape);
    EXPECT_FALSE(desk->canvas.findOpen("pnlReward"));
    EXPECT_TRUE(list.isShown());
    // A closed panel can still be found for a while, though findOpen() no longer returns it. The
    // next Escape waits until it is really gone, so that the key is meant for the list.
    ASSERT_TRUE(waitFor([&] { return !desk->canvas.find("pnlReward"); }));
    desk->press(Qt::Key_Escape);
    EXPECT_FALSE(list.isShown());
}

TEST_F(HudDisplay, theAdvisorsAppearOnlyInThePlayersCities)
{
    EXPECT_TRUE(item("advisors").isShown());
    ++client.user.userID;  // in this city the player has no buildings
    // The city must also leave the player's own list, or it would still be named there as theirs
    // although the user ID has changed.
    client.user.cityData.clear();
    hud().showForMap({.scene = SceneKind::Shard});
    EXPECT_FALSE(item("advisors").isShown()) << "the advisors have no houses of the player to count";
}

/// The priestess's page may stay open over midnight, or while the player goes to another suburb.
TEST_F(HudDisplay, thePriestessKnowsAboutNewCollections)
{
    auto& advisors = *desk->canvas.find<PnlQuests>();
    advisors.OpenCloseAdvisorsPanel();
    advisors.PressAdvisorMenuButton(ui::AdvisorMenuButtonType::priestessAdvisor);
    const ui::Item page(&advisors.fader(), "QuestsList/WomanAdvisorPanel");
    const ui::Item claim(page, "btnClaimReward");
    ASSERT_TRUE(claim.isShown());
    EXPECT_FALSE(claim.get()->isEnabled());
    // The world's record changes while the page is already open. The page has to enable the claim
    // by itself, without being opened again.
    ownSlot().set_SR4_YesterdaysFormerCollectionData(30);
    EXPECT_TRUE(waitFor([&] { return claim.get()->isEnabled(); }));
    EXPECT_EQ(page.value("cargoes").toInt(), 30);
}

TEST_F(HudDisplay, aQuestForAMissingCardTellsWhereToGetIt)
{
    // Builds the row for a single quest with a target of 1 and returns what that row names as the
    // obstacle.
    const auto obstacle = [&](Quest_Stage_Name quest) {
        return questLineRows(client, {{.questItem = getQuestItemData(quest), .targetValue = 1}}).front().obstacle;
    };
    client.cardCollection.forget();
    EXPECT_EQ(obstacle(Quest_Stage_Name::Play_Card_Category_1), Loc::Quests::key_NeedsCard());
    EXPECT_EQ(obstacle(Quest_Stage_Name::Place_Well_3), "");
}

/// A player who is about to leave would rather claim such a prize the next day.
TEST_F(HudDisplay, asksBeforeAPrizePlaysACard)
{
    auto& advisors = *desk->canvas.find<PnlQuests>();
    const ui::Item next(&advisors.fader(), "nextQuest");
    // At rank 4 both quests below are fulfilled, so the difference between them lies in their
    // prizes: the first plays a card and the second doesn't.
    client.user.rank = 4;
    for (const auto& [quest, isAsked] :
         {std::pair(Quest_Stage_Name::Rank_Up_3, true), {Quest_Stage_Name::Rank_Up_4, false}}) {
        // All other quests are removed, so that the one under test is the next to be offered.
        client.user.quests = {};
        client.user.quests.branchMisc = {{.stageName = quest}};
        // Waits for the ID and not just for visibility, because in the second round the button may
        // still show the first quest, and a tap would then claim the wrong prize.
        ASSERT_TRUE(
            waitFor([&] { return next.isShown() && next.value("quest").toMap()["id"].toInt() == toInt(quest); }));
        desk->tap(next);
        EXPECT_EQ(takeQuestion(desk->canvas) != "", isAsked) << nameOf(quest);
    }
}

TEST_F(HudDisplay, asksAboutACardAfterTheLossOfGoods)
{
    const ui::Item next(&desk->canvas.find<PnlQuests>()->fader(), "nextQuest");
    // With the water store filled up to its cap, goods of the prize would be lost, which raises
    // the first question.
    ownSlot().setCommodity(Commodities::Water, GetCommodityStorageCap(shard(), client.user, Commodities::Water));
    client.user.quests = {};
    client.user.quests.branchCombat = {{.stageName = Quest_Stage_Name::Destroy_Barb_Huts_2, .data = 2}};
    ASSERT_TRUE(waitFor([&] { return next.isShown() && next.value("quest").toMap()["isDone"].toBool(); }));
    desk->tap(next);
    // The first question is about the lost goods. Its answer must not claim the prize straight
    // away, since a second question about the card has to follow.
    pressAnswer(desk->canvas);
    EXPECT_TRUE(desk->canvas.find<ui::BehaviourQuestionPanel>()) << "the prize also plays a card";
}

TEST_F(HudDisplay, countsGoodsWhenTheyArrive)
{
    // The bar's children are addressed by the number of their InfoType, so their order has to
    // match that enum.
    const ui::Item coins = ui::Group(item("topInfoBar")).at(toInt(InfoType::Denarii));
    const auto shownAmount = [&] { return coins.value("amount").toLongLong(); };
    const int64_t amountBefore = shownAmount();
    // The flight starts before the balance rises. While the 25 coins are in the air the old amount
    // must stay, although the announcement below already makes the display look at the new one.
    desk->canvas.flights().GoToUIAnimation(Commodities::fakeCoin, 25, {900, 900});
    client.user.coinBase += 25;  // the answer arrives before the animation ends
    desk->announce(Topic::Balances);
    EXPECT_EQ(shownAmount(), amountBefore);
    EXPECT_TRUE(waitFor([&] { return coins.value("isCountingUp").toBool(); }));
    EXPECT_TRUE(waitFor([&] { return shownAmount() == amountBefore + 25; }));
}

TEST_F(HudDisplay, countsAPrizeWhenItsPageIsClosed)
{
    const ui::Item coins = ui::Group(item("topInfoBar")).at(toInt(InfoType::Denarii));
    // Each call announces the balances first, so polling this function also gives the display a
    // new chance to start counting.
    const auto isCounting = [&] {
        desk->announce(Topic::Balances);
        return coins.value("isCountingUp").toBool();
    };
    desk->canvas.to<ui::ways::Store>().OpenRewardPanel({});
    client.user.coinBase += 25;
    EXPECT_FALSE(isCounting()) << "it is counted when the popup closes";
    desk->canvas.find("pnlReward")->DestroyPanel();
    EXPECT_TRUE(waitFor(isCounting));
}

TEST_F(HudDisplay, opensTheReportOfALoss)
{
    std::vector<int64_t> openedReports;
    desk->canvas.to<ui::ways::Comms>().ShowReport = [&](int64_t reportID) { openedReports.push_back(reportID); };
    const auto write = [&](ReportTypes type, int64_t forwarder = -1) {  // -1 = not forwarded
        Report report;
        report.reportType = type;
        report.reportForwarderUserID = forwarder;
        // All reports are dated 25 hours back, so they count as news from the player's absence.
        // Which of them is the newest is then a matter of the order of writing.
        const DateTime duringAbsence = world.now() - 25h;
        world.reports.write(citizen(), report, duringAbsence);
    };
    // Announces the reports, waits until as many have opened as there are expected losses, and
    // compares their types in order. Only those opened since the call count, so the steps below
    // can build on each other without clearing the list.
    const auto isReported = [&](const std::vector<ReportTypes>& losses) {
        const size_t numBefore = openedReports.size();
        announceReports();
        EXPECT_TRUE(waitFor(player, [&] { return openedReports.size() >= numBefore + losses.size(); }));
        std::vector<ReportTypes> reported;
        // The client hands over only IDs, so the types are looked up in the world's records.
        for (size_t i = numBefore; i < openedReports.size(); ++i)
            reported.push_back(world.reports.find(client.user.userID, openedReports[i])->reportType);
        return reported == losses;
    };
    using enum ReportTypes;
    // Written during the player's absence: two lost places, two robberies, and a research, which is no loss
    for (const ReportTypes type : {Raid_Reclaimed_Village, CityAttack_Glory_Stolen, Raid_Reclaimed_Town,
                                   CityAttack_PillageCommodities_Stolen, Research_Complete})
        write(type);
    constexpr int64_t kOtherPlayer = 77;
    write(Town_Claim_Defend_Fail, kOtherPlayer);  // forwarded, so it isn't the player's loss
    EXPECT_TRUE(isReported({Raid_Reclaimed_Town, CityAttack_PillageCommodities_Stolen}))
        << "the newest lost place and the newest robbery";
    // Each loss is written and announced alone: it must open by itself, and the losses handled
    // earlier must not open a second time.
    for (const ReportTypes loss :
         {CityAttack_Glory_Stolen, Village_Claim_Defend_Fail, Alliance_Kicked, Senate_Removed_TimedOut}) {
        write(loss);
        EXPECT_TRUE(isReported({loss}));
    }
    for (const ReportTypes type : {Eviction_Started_Target, Eviction_Evicted_Target, CityAttack_Glory_Stolen})
        write(type);
    EXPECT_TRUE(isReported({CityAttack_Glory_Stolen})) << "a window of its own tells of the lost suburb";
    // The order of this list is the order of events: the claim has to follow the loss, and the end
    // of the eviction its start, to settle them.
    for (const ReportTypes type : {Raid_Reclaimed_Village, Village_Claim_Attack_Success, Eviction_Started_Target,
                                   Eviction_Activity_Cleared_Eviction_Target})
        write(type);
    EXPECT_TRUE(isReported({Eviction_Activity_Cleared_Eviction_Target}))
        << "the place has been claimed again, and the eviction dropped";
    // The two lists belong together by position, so here one section is switched off. The theft of
    // glory lies in another section and still opens.
    client.user.SetReportSectionsNotificationFlags({getReportSection(Raid_Reclaimed_Village)}, {false});
    for (const ReportTypes type : {Raid_Reclaimed_Village, CityAttack_Glory_Stolen}) write(type);
    EXPECT_TRUE(isReported({CityAttack_Glory_Stolen})) << "the player wants no alerts for the other kind";
    client.user.SetReportSectionsNotificationFlags({getReportSection(Raid_Reclaimed_Village)}, {true});
    EXPECT_TRUE(client.reports.NewReportsAvailable) << "the sign stays: there may be more to read";
    // No report opens over a panel that the player is using.
    const auto isNextOpened = [&, numBefore = openedReports.size()] {
        // The client has to be updated inside the condition, because qWaitFor() only handles Qt's
        // events between two calls. The count to compare with was taken when the function was
        // made, so all three waits below look for the same next report.
        player.update();
        return openedReports.size() > numBefore;
    };
    desk->canvas.to<ui::ways::City>().OpenBuildMenu();
    write(CityAttack_Glory_Stolen);
    announceReports();
    EXPECT_FALSE(QTest::qWaitFor(isNextOpened, kSomeUpdates)) << "the build menu is open";
    // The quests open before the build menu goes, so there is no moment without an open panel in
    // which the report could slip through.
    desk->canvas.find<PnlQuests>()->OpenCloseAdvisorsPanel();
    desk->canvas.find<PnlBuild>()->DestroyPanel();
    EXPECT_FALSE(QTest::qWaitFor(isNextOpened, kSomeUpdates)) << "the quests are open";
    desk->canvas.find<PnlQuests>()->TryToCloseAdvisorsPanel();
    // Nothing is announced again here: the report written while the build menu was open has been
    // held back, not dropped.
    EXPECT_TRUE(waitFor(isNextOpened));

    // Nothing of this cargo could be stored, yet it is told in a message and doesn't open a report
    // as a loss does.
    reportCargo(Commodities::Water, 100, /*withoutRoom=*/100);
    EXPECT_EQ(messageText(desk->canvas), "");
    EXPECT_TRUE(isReported({}));
    EXPECT_TRUE(waitFor(player, [&] { return messageText(desk->canvas) != ""; }));
}

TEST_F(HudDisplay, addsUpWhatSeveralCollectorsBring)
{
    // Water adds up to 120, from 100 - 30 = 70 of the first collector and 50 of the third. The 30
    // that found no room are told separately, and wood keeps its own sum of 20.
    reportCargo(Commodities::Water, 100, /*withoutRoom=*/30);
    reportCargo(Commodities::Wood, 20);
    reportCargo(Commodities::Water, 50);
    announceReports();
    const auto brought = [](Commodities goods, int amount) {
        return ui::Text(fill(Loc::Comms::key_CollectorsHaveBrought(), {ui::amountWithIcon(goods, amount)}));
    };
    ui::Text shown;
    EXPECT_TRUE(waitFor(player, [&] {
        // The messages may come one after the other, so each poll appends what is shown at that
        // moment. Repeated text does no harm, because only the presence of each sentence is
        // checked.
        shown += ui::Text(messageText(desk->canvas));
        return shown.contains(brought(Commodities::Water, 120)) && shown.contains(brought(Commodities::Wood, 20));
    })) << shown.toStdString();
    const ui::Text lost = fill(Loc::Comms::key_CargoWentToWaste(), {ui::amountWithIcon(Commodities::Water, 30)});
    EXPECT_TRUE(shown.contains(lost));
}

TEST_F(HudDisplay, newsOfASuburbThatIsNotShownNamesIt)
{
    const int64_t home = shard().ShardID;
    // The second entry gives the player another suburb than the one on the screen. The report
    // below names no suburb, so the client can't take it for news of the home city.
    client.user.cityData = {{.ID = 0, .thisShardID = home}, {.ID = 1, .thisShardID = home + 1}};
    reportCargo(Commodities::Water, 50);  // not for the suburb on the screen
    announceReports();
    const std::string news =
        fill(Loc::Comms::key_CollectorsHaveBrought(), {ui::amountWithIcon(Commodities::Water, 50)});
    const std::string name;  // this small world has none
    EXPECT_TRUE(waitFor(player, [&] { return messageText(desk->canvas) == withColon(name, news); }));
}

TEST_F(HudDisplay, saysWhenAnAttackOnTheSuburbIsOver)
{
    // Dividing the durations gives a plain number of milliseconds, so the attack ends 600,000
    // ticks from now.
    ownSlot().set_SR5_Under_Attack_Timeout(shard().gameTick() + 10min / 1ms);
    ASSERT_TRUE(waitFor([&] { return isWarned(); }));
    // The start of an attack shows only the timer; the message is kept for its end.
    EXPECT_EQ(messageText(desk->canvas), "");
    ownSlot().set_SR5_Under_Attack_Timeout(0);
    EXPECT_TRUE(waitFor([&] { return messageText(desk->canvas) != "" && !isWarned(); }));
}

TEST_F(HudDisplay, onAPhoneAnAlarmLeavesRoomForTheRingOfTheDocks)
{
    desk->view.resize(844, 390);
    constexpr IPoint kPlace{80, 80};
    // The docks are built in the world's city, and the tick comes before the client's copy is
    // asked for the building on that tile.
    Land(world.firstCity(), /*seed=*/0).build(buildingTypes::Docks, kPlace, /*rank=*/1);
    tick();
    Shard& city = shard();
    ownSlot().set_SR5_Under_Attack_Timeout(city.gameTick() + 10min / 1ms);
    ASSERT_TRUE(waitFor([&] { return isWarned(); }));
    CityMapView& map = CityMap::of(desk->canvas)->view();
    // At the nearest zoom and with the docks as the camera's target, the ring lies at a known
    // place in the small window.
    map.moveCamera().jumpTo({worldOf(kPlace), map.camera().nearest});
    auto& ring = desk->canvas.open<PnlBuildingRadialUI>();
    ring.SetSelectedBuilding(city.tile(kPlace).building());
    // Ends any movement of the map at once, so that the ring is judged where it comes to rest.
    map.skipGlide();
    const QQuickItem* alarm = item("PvpTimer").get();
    // The alarm's rectangle is in its own coordinates and has to be mapped to the scene before it
    // can be compared with the ring.
    EXPECT_TRUE(waitFor([&] { return !ring.covers(alarm->mapRectToScene(alarm->boundingRect())); }));
}

TEST_F(HudDisplay, saysWhenBarbariansBeforeAPlaceAreBeaten)
{
    Places& places = client.things.places;
    const int64_t city = shard().ShardID;
    const int64_t village = city + 5;  // the ID of any other place
    // Makes the village a possession of the player's city, so that an army waiting there concerns
    // this player.
    places.at(village).ownerShardID = city;
    places.invasions.push_back({.NumberArmies = 1, .DestShard = village, .State = InvasionStates::Waiting});
    ASSERT_TRUE(waitFor([&] { return isWarned(); }));
    EXPECT_EQ(messageText(desk->canvas), "");
    // The beaten army simply vanishes from the client's list, and its absence has to be enough for
    // the display to drop the warning and tell the news.
    places.invasions.clear();
    EXPECT_TRUE(waitFor([&] { return messageText(desk->canvas) != "" && !isWarned(); }));
}

TEST_F(HudDisplay, reportsEachNewLetterOnce)
{
    client.mail.newMailAvailable = true;
    const auto isReported = [&] {
        player.update();
        return isMessageShown(desk->canvas);
    };
    for (const char* title : {"Salve", "Where are you?"}) {
        world.letters.deliver(citizen(), {.title = title});
        clock.now += 30s;  // longer than the client waits before it asks for new letters again
        EXPECT_TRUE(waitFor(isReported)) << title;
        // The tip has to go first, because the next check only asks whether a message is shown and
        // would find this one again.
        desk->canvas.findOpen<ui::BehaviourTooltipFloat>()->DeactivateToolTip();
        EXPECT_FALSE(QTest::qWaitFor(isReported, kSomeUpdates)) << title;
    }
    // Telling of a letter doesn't count as reading it, so the mark in the world's record must
    // survive both messages.
    EXPECT_TRUE(citizen().hasNewMail) << "the list hasn't been shown yet";
}

/// A neighbour's letter of welcome can arrive before the new city is loaded.
TEST_F(HudDisplay, aLetterThatArrivesWhileTheCityLoadsIsntSaidToWaitElsewhere)
{
    const int64_t city = shard().ShardID;
    citizen().hasNewMail = client.mail.newMailAvailable = true;
    MailItem letter{.title = "Salve"};
    world.letters.add(citizen().userID, letter);
    clock.now += 30s;  // longer than the client waits before it asks for new letters again
    // Switching to the same city makes the client load it anew, which brings about the state in
    // which no city is being played.
    client.shards.changeActiveShard(city);
    ASSERT_FALSE(client.shards.playingShard());
    EXPECT_TRUE(waitFor(player, [&] { return messageText(desk->canvas) != ""; }));
    // The plain text is expected, without the name of a suburb, although at the moment of arrival
    // there was no loaded city to compare the letter's with.
    EXPECT_EQ(messageText(desk->canvas), Loc::Comms::key_NewMail());
}

}
