#include "client/Act.h"
#include "client/Notices.h"
#include "client/battle/ClientBattles.h"
#include "client/tests/Novice.h"
#include "client/world/Game.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Sectors.h"
#include "model/city/Threats.h"
#include "model/layer/Barbarians.h"
#include "model/layer/Combat.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/TutorialStages.h"
#include "model/shard/Tiles.h"
#include "screens/battle/PnlBattleMap.h"
#include "screens/battle/map/BattleMapView.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlCoverage.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/tests/FullDesk.h"
#include "screens/tutorial/pnlFTUE.h"
#include "ui/tests/Messages.h"
#include "ui/ways/City.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Profile.h"
#include "world/Worlds.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/storage/Database.h"

#include <gmock/gmock.h>

#include <random>

using testing::IsEmpty;
using enum TutorialStates;

namespace {

/// A new player in the tutorial, on a newcomers' island.
struct TutorialTest : testing::Test {
    static WorldPlan makePlan()
    {
        WorldPlan plan = WorldPlan::island();
        plan.callPath = "/rpc";  // which LocalHttp can delay and lose
        return plan;
    }
    /// Adds and removes a former owner of the player's plot, who has left roads everywhere and strong barbarians. It
    /// returns a value so that a member's initializer can call it before the player gets the plot.
    static bool addFormerOwner(World& world)
    {
        Citizen& citizen = world.addPlayer("Before", /*accountID=*/6);
        Shard& city = world.city(homeOf(citizen))->shard;
        const PlayerID player = city.findPlayer(citizen.userID);
        for (const IPoint tile : allTiles())
            if (city.getOwnerDataXY(tile) == player && city.tile(tile).building() == 0)
                city.tile(tile).set_type(logicType::Road1);
        constexpr int kStrongArmy = 408;  // ID of an army in the table of barbarians
        for (Building hut : findByBuildingTypeList(city, buildingTypes::BarbHall1)) hut.set_B4_ArmyID(kStrongArmy);
        leaveCity(world, citizen, kFirstHome);
        return true;
    }
    FakeClock clock;
    Worlds worlds{std::make_unique<Database>()};
    World world{worlds, makePlan(), loadEmpire(makePlan()), kStart};
    const bool hadFormerOwner = addFormerOwner(world);
    Novice player{world, clock, "Aurelia", /*accountID=*/7};
    std::optional<FullDesk> desk;
    Client& client = player.client;

    void SetUp() override
    {
        tick();
        client.user.tutorial.hasFinishedTutorialOnAnyWorld = true;  // otherwise the guide can't be skipped
        desk.emplace(&client);
        collectErrors(client, player.errors);
        client.scenes.OpenShardScene();
        desk->canvas.openOnce<pnlFTUE>();
        frame();
    }
    Citizen& citizen() { return player.citizen(); }
    TutorialStates state() { return citizen().tutorialState; }
    pnlFTUE* guide() { return desk->canvas.find<pnlFTUE>(); }

    std::string adviceText() { return guide() ? guide()->advice().text : "the tutorial has ended"; }

    void tick() { passCycle(world, clock, player); }
    void frame()
    {
        player.update();
        client.scenes.UpdateFunction();
        QTest::qWait(1);
        if (guide()) guide()->refresh();
    }
    /// Lets frames pass until the condition is true. Returns false if it takes too long.
    template <class Condition> bool passFramesUntil(Condition isTrue)
    {
        return waitFor([&] {
            frame();
            return isTrue();
        });
    }

    /// Returns whether the item is soon shown, and not covered by the guide's words.
    bool leavesInSight(const ui::Item& item)
    {
        const ui::Item slab(&guide()->fader(), "FTUEAdvisor/txtSpeechAndButton");
        return passFramesUntil(
            [&] { return item.isShown() && !desk->canvas.areaOf(slab).intersects(desk->canvas.areaOf(item)); });
    }

    /// Follows the guide's current advice.
    void followAdvice()
    {
        const Advice advice = guide()->advice();
        if (const auto buttonAction = advice.buttonAction) return buttonAction();
        if (client.scenes.IsInBattleScene()) return fight(advice);
        if (advice.control) return ui::Button(advice.control).press();
        if (advice.spot) tapOn(*advice.spot, advice.isOnGoods);
    }
    void tapOn(IPoint tile, bool isOnGoods = false)
    {
        CityMapView& map = CityMap::of(desk->canvas)->view();
        map.moveCamera().jumpTo({worldOf(tile), map.camera().nearest * 0.95});
        QTest::qWait(1);
        desk->tap(map.mapToScene(isOnGoods ? map.bubblePixel(tile) : map.camera().toScreen(middleOfGround(tile))));
    }
    void tapOnField(PnlBattleMap& panel, IPoint cell)
    {
        const QPointF point(cell.x, cell.y);
        const engine::Pose pose = panel.view().camera().pose();
        panel.view().moveCamera().jumpTo({point, pose.zoom, 0, pose.tilt});
        desk->tap(panel.view().inWindow(point));
    }
    void fight(const Advice& advice)
    {
        auto* panel = desk->canvas.find<PnlBattleMap>();
        if (advice.control) ui::Button(advice.control).press();
        if (advice.spot && panel) tapOnField(*panel, *advice.spot);
        if (!advice.hasTarget()) client.battles.map.fastResolve = true;  // the lesson is over: end the battle
        continueBattle();
    }

    /// Lets eight seconds of the battle pass.
    void continueBattle()
    {
        for (int i = 0; i < 50; ++i) client.battles.update(0.16);
    }

    /// Closes the guide's message by its button, before the text is complete.
    void tapOnGuidesButton()
    {
        frame();
        const std::string formerText = guide()->advice().text;
        const ui::Item button(&guide()->fader(), "FTUEAdvisor/txtSpeechAndButton/btn");
        ASSERT_TRUE(waitFor([&] { return button.isShown() && button.value("opacity").toDouble() == 1; }));
        EXPECT_EQ(desk->view.activeFocusItem(), button.get()) << "Enter does it, too";
        desk->tap(button);
        EXPECT_NE(guide()->advice().text, formerText);
    }

    void start(TutorialSections section)
    {
        player.update();
        const bool isStarted =
            client.user.tutorial.isRunning() || client.user.tutorial.startTutorial(section, Lifetime::forever(), {});
        EXPECT_TRUE(isStarted);
        player.update();
        EXPECT_NE(state(), Completed);
    }
    /// Follows the advice until `isDone` returns true. Fails if that takes too long.
    bool follow(
        const std::function<bool()>& isDone, const ui::Action& interfere = [] {})
    {
        QElapsedTimer time;  // real time, since animations take the same time on every machine
        time.start();
        for (int step = 0; time.elapsed() < 90'000; ++step) {
            frame();
            if (client.user.userID == 0) return false;  // logged out after a long time without progress
            if (isDone()) return true;
            if (!guide()) return false;
            interfere();
            if (guide()) followAdvice();
            // Animations take many steps. If each were a cycle, the player could be logged out for inactivity
            // meanwhile.
            if (step % 3 == 0) tick();
        }
        return false;
    }
    /// Plays a path of the tutorial and returns its states.
    std::vector<TutorialStates> playPath(
        TutorialSections section, const ui::Action& interfere = [] {})
    {
        start(section);
        std::vector<TutorialStates> states{state()};
        follow(
            [&] {
                if (states.back() != state()) states.push_back(state());
                return state() == Completed;
            },
            interfere);
        return states;
    }
    Shard& city() { return world.city(player.home)->shard; }
    Building forum() { return *city().getUserForum(citizen().userID); }
    EPtr marker() { return *findMarker(city(), citizen().legions.front()); }
    void removeScrub()
    {
        for (const IPoint tile : allTiles())
            if (city().tile(tile).type() == logicType::Scrub) city().tile(tile).set_type(logicType::Grass);
    }
    /// Leaves out the lessons before this one.
    void goTo(TutorialStates lesson)
    {
        citizen().tutorialState = lesson;
        tick();
        client.user.tutorial.takeOver(lesson);
    }
    static constexpr const char* kHouseCard = "card1";  // in the build menu
    bool pointsTo(const char* control) { return guide()->advice().control.get()->objectName() == control; }
    /// The answers to the question whether to leave the tutorial.
    static constexpr int kYes = 0;
    static constexpr int kNo = 1;
    /// Chooses an answer of the open question.
    void answer(int index)
    {
        auto* question = desk->canvas.find<ui::BehaviourQuestionPanel>();
        ASSERT_TRUE(question);
        ASSERT_TRUE(waitUntilOpen(*question));
        frame();
        desk->tap(answerOf(*question, index));
        ASSERT_TRUE(waitFor([&] { return !desk->canvas.find<ui::BehaviourQuestionPanel>(); }));
    }
    /// Returns whether the open question announces that the barbarians leave, too.
    bool saysThatBarbariansLeave()
    {
        return questionText(desk->canvas).find(Loc::FTUE::key_SkipTutorialBarbarians()) != std::string::npos;
    }
    void tapSideButton(const char* button) { desk->tap(ui::Item(ui::Item(&guide()->fader(), "aside"), button)); }
};

TEST_F(TutorialTest, leadsToTwoVictoriesAndARank)
{
    std::string farewell;
    const auto states = playPath(TutorialSections::Fight, [&] {
        if (client.user.tutorial.CurrentTutorialState == Fight_ShowCompleteMessage) farewell = adviceText();
    });
    EXPECT_EQ(states.back(), Completed) << nameOf(states.back()) << ": " << adviceText();
    EXPECT_EQ(citizen().rank, 2);
    EXPECT_THAT(player.errors, IsEmpty());
    // Losses of the second battle; the cohorts were full before.
    const size_t missing = makeTroopCreateListFromLegionFormations(*citizen().legions.front().formations).size();
    EXPECT_LE(missing, 1u) << "the troops were placed out of the chief's reach";
    EXPECT_EQ(farewell, missing ? Loc::FTUE::key_CongratulateOnFightPathDespiteLosses()
                                : Loc::FTUE::key_CongratulateOnFightPathCompletion());
}

/// The player has spent everything on houses before, and has no soldiers left for either battle.
TEST_F(TutorialTest, teachesAPoorPlayerToFight)
{
    const auto loseSoldiers = [](Player& record) {
        for (Cohort_FormationSetup& cohort : *record.legions.front().formations) cohort.currentOccupancy = 0;
    };
    for (Player* record : bothRecords(citizen(), client)) {
        record->coinBase = 5;
        loseSoldiers(*record);
    }
    const auto states = playPath(TutorialSections::Fight, [&] {
        if (state() != Fight_Battle_Prize) return;
        loseSoldiers(citizen());
        loseSoldiers(client.user);
    });
    EXPECT_EQ(states.back(), Completed) << nameOf(states.back()) << ": " << adviceText();
    EXPECT_THAT(player.errors, IsEmpty());
}

/// The first house takes all coins, but the forum's upgrade costs some, too.
TEST_F(TutorialTest, teachesAPoorPlayerToBuild)
{
    for (Player* record : bothRecords(citizen(), client)) record->coinBase = 50;
    const auto states = playPath(TutorialSections::Build);
    EXPECT_EQ(states.back(), Completed) << nameOf(states.back());
}

/// The player has cleared all bushes before and spent the wood.
TEST_F(TutorialTest, teachesToBuildWhereNoBushIsLeft)
{
    removeScrub();
    city().getUserShardResources(citizen().userID)->setCommodity(Commodities::Wood, 0);
    tick();
    const auto states = playPath(TutorialSections::Build);
    EXPECT_EQ(states.back(), Completed) << nameOf(states.back()) << ": " << adviceText();
}

/// The player spends everything after a lesson has begun, and no bush is left.
TEST_F(TutorialTest, neverAsksForWhatThePlayerCantPay)
{
    start(TutorialSections::Build);
    removeScrub();
    for (const TutorialStates lesson : {Build_Well, Build_PlaceRoad, Build_Fish_Farm_1, Build_Upgrade_Forum}) {
        goTo(lesson);
        auto slot = *city().getUserShardResources(citizen().userID);
        for (const Commodities goods : {Commodities::Wood, Commodities::Stone}) slot.setCommodity(goods, 3);
        for (Player* record : bothRecords(citizen(), client)) record->coinBase = 3;
        tick();
        ASSERT_TRUE(follow([&] { return state() != lesson; })) << nameOf(lesson) << ": " << adviceText();
        EXPECT_GE(citizen().coinBase, 0);
    }
    EXPECT_THAT(player.errors, IsEmpty());
}

TEST_F(TutorialTest, asksAgainForACancelledUpgrade)
{
    start(TutorialSections::Build);
    goTo(Build_Upgrade_Forum);
    ASSERT_TRUE(follow([&] { return state() == Build_Card_Complete_1; })) << adviceText();
    ASSERT_TRUE(client.act<MoveBuilding>(MoveBuilding::orderToCancel(forum())));
    frame();
    ASSERT_EQ(forum().Type(), buildingTypes::Forum_1);
    EXPECT_TRUE(follow([&] { return forum().Type() == buildingTypes::Forum_2; })) << adviceText();
}

/// The legion may stand anywhere in the suburb when the guide asks for the battle against the hut.
TEST_F(TutorialTest, leadsTheLegionToTheHutFromAnywhere)
{
    start(TutorialSections::Fight);
    removeGuidesBarbarians(city(), city().findForumXYForUserID(citizen().userID));
    goTo(Fight_Battle_Hut);
    const IPoint hut = centreOf(*getBarbHutForTutorialSpawn(city(), forum()));
    std::vector<IPoint> tiles;  // from which the legion can march
    for (const IPoint tile : allTiles())
        if (city().getOwnerDataXY(tile) == city().findPlayer(citizen().userID) && city().tile(tile).combat() == 0 &&
            isMapLocationValidForLegionPlacement(city(), tile) && canLegionLeave(city(), marker(), tile, kAllZones))
            tiles.push_back(tile);
    ASSERT_FALSE(tiles.empty());
    for (const size_t index : {size_t(0), tiles.size() / 8, tiles.size() / 2, tiles.size() - 1}) {
        moveLegionTo(city(), marker(), tiles[index]);
        tick();
        ASSERT_TRUE(follow([&] { return guide()->advice().control && pointsTo("target"); }))
            << IPoint::Distance(tiles[index], hut) << " tiles away: " << adviceText();
        desk->canvas.stepBack();
    }
}

TEST_F(TutorialTest, fightsOtherBarbariansWhoHoldTheLegion)
{
    start(TutorialSections::Fight);
    removeGuidesBarbarians(city(), city().findForumXYForUserID(citizen().userID));
    goTo(Fight_Battle_Hut);
    const IPoint otherHut = centreOf(getInactiveBarbHutList(city(), forum()).back());
    for (const IPoint offset : {IPoint(3, 0), {-3, 0}, {0, 3}, {0, -3}})
        if (const IPoint tile = otherHut + offset; isMapLocationValidForLegionPlacement(city(), tile))
            moveLegionTo(city(), marker(), tile);
    ASSERT_FALSE(canLegionMove(city(), marker(), kAllZones));
    tick();
    EXPECT_TRUE(follow([&] { return state() != Fight_Battle_Hut; })) << adviceText();
    EXPECT_THAT(player.errors, IsEmpty());
}

/// Players who left during the tutorial may visit their world after its end, when nothing can be built any more.
TEST_F(TutorialTest, isNotOfferedInAnEndedWorld)
{
    for (const bool hasEnded : {true, false}) {
        if (guide()) guide()->DestroyPanel();
        client.user.isWorldEnded = hasEnded;
        client.notices.changed(Topic::CityShown);
        frame();
        EXPECT_EQ(guide() == nullptr, hasEnded);
    }
}

/// Moving the pointer over the button opens its variants, which must not count as a choice.
TEST_F(TutorialTest, asksForTroopsOneMarkAfterAnother)
{
    start(TutorialSections::Fight);
    const auto isToldToChoose = [&] {
        const ui::Item control = guide()->advice().control;
        return control && control.get()->objectName() == "power9";  // the power that deploys all troops
    };
    ASSERT_TRUE(follow(isToldToChoose)) << adviceText();
    const ui::Item deploy = guide()->advice().control;
    const int points = client.battles.numTacticalPoints();
    desk->pointAt(deploy);
    ASSERT_TRUE(waitFor([&] { return deploy.value("hovered").toBool(); }));
    QTest::qWait(200);  // some frames
    frame();
    EXPECT_TRUE(isToldToChoose());
    desk->tap(deploy);
    ASSERT_TRUE(passFramesUntil([&] { return guide()->advice().spot.has_value(); })) << adviceText();
    tapOnField(*desk->canvas.find<PnlBattleMap>(), *guide()->advice().spot);
    EXPECT_EQ(client.battles.numTacticalPoints(), points - 1);

    EXPECT_TRUE(passFramesUntil([&] { return deploy.value("looksDisabled").toBool(); }))
        << "the next mark comes when the troops have arrived";
    continueBattle();
    EXPECT_TRUE(passFramesUntil([&] { return isToldToChoose() && !deploy.value("looksDisabled").toBool(); }));
}

TEST_F(TutorialTest, leadsToAForumOfTheSecondLevel)
{
    client.user.tutorial.startTutorial(TutorialSections::Build, Lifetime::forever(), {});
    tapOnGuidesButton();
    const auto states = playPath(TutorialSections::Build);
    EXPECT_EQ(states.back(), Completed) << nameOf(states.back()) << ": " << adviceText();
    EXPECT_THAT(player.errors, IsEmpty());
}

/// The guide refuses other taps, but a small window that was open before can still be closed.
TEST_F(TutorialTest, closesAWindowThatWasOpenBefore)
{
    client.user.tutorial.startTutorial(TutorialSections::Fight, Lifetime::forever(), {});
    frame();
    const ui::Item openWindow(&desk->canvas.find("PnlShardMap")->fader(), "btnInfoMask");
    openWindow.show();
    desk->tap(openWindow);
    EXPECT_FALSE(openWindow.isShown());
}

/// The player may open the build menu while the guide allows it. The menu must not cover the next target.
TEST_F(TutorialTest, isNotHiddenByTheBuildMenu)
{
    start(TutorialSections::Fight);
    desk->canvas.to<ui::ways::City>().OpenBuildMenu();
    ASSERT_TRUE(desk->canvas.find<PnlBuild>());
    ASSERT_TRUE(follow([&] { return guide()->advice().spot.has_value(); })) << adviceText();
    EXPECT_TRUE(waitFor([&] { return !desk->canvas.find<PnlBuild>(); }));
}

TEST_F(TutorialTest, explainsDisabledButtons)
{
    start(TutorialSections::Build);
    ASSERT_TRUE(follow([&] { return guide()->advice().control && pointsTo("btnBuild"); })) << adviceText();
    auto& hud = desk->canvas.find("PnlShardMap")->fader();
    const ui::Item target(&hud, "btnBuild");
    const ui::Item cards(&hud, "menu/btnCardsScreen");
    EXPECT_FALSE(target.value("looksDisabled").toBool());
    EXPECT_TRUE(cards.value("looksDisabled").toBool());
    const auto isRefused = [&] {
        desk->tap(cards);
        return isMessageShown(desk->canvas);
    };
    EXPECT_TRUE(waitFor(isRefused));  // after a moment, since a tap right after a new advice is ignored
    EXPECT_FALSE(desk->canvas.find("PnlCards"));
    client.user.tutorial.quitTutorial();
    EXPECT_TRUE(passFramesUntil([&] { return !cards.value("looksDisabled").toBool(); }));
}

TEST_F(TutorialTest, keepsTheFocusOnEnabledControls)
{
    const auto* panel = &guide()->fader();
    ASSERT_TRUE(waitUntilOpen(*guide()));
    for (int i = 0; i < 5; ++i) {
        desk->press(Qt::Key_Tab);
        EXPECT_TRUE(panel->isAncestorOf(desk->view.activeFocusItem()));
    }
}

/// The menu may still be sliding in when the guide points at one of its tabs.
TEST_F(TutorialTest, neverCoversItsTargetInASmallWindow)
{
    desk->view.resize(1280, 781);
    desk->canvas.SetUIScale(1.3);
    start(TutorialSections::Build);
    const auto pointsToTab = [&] { return guide()->advice().text == Loc::FTUE::key_NowSelectTheProductionSubMenu(); };
    ASSERT_TRUE(follow(pointsToTab)) << adviceText();
    const ui::Item slab(&guide()->fader(), "FTUEAdvisor/txtSpeechAndButton");
    EXPECT_TRUE(passFramesUntil([&] {
        // Including the arrow
        return !desk->canvas.areaOf(slab).intersects(
            desk->canvas.areaOf(guide()->advice().control).adjusted(0, 0, 0, 80));
    }));
}

/// The player has opened another page of the build menu. On a phone the buttons beside the guide are near the tabs.
TEST_F(TutorialTest, leadsBackToThePageWithTheHouse)
{
    desk->view.resize(844, 390);
    start(TutorialSections::Build);
    const auto saysToChooseTheHouse = [&] { return guide()->advice().text == Loc::FTUE::key_SelectHouse(); };
    ASSERT_TRUE(follow(saysToChooseTheHouse)) << adviceText();
    const QQuickItem* card = guide()->advice().control.get();
    PnlBuild& menu = *desk->canvas.find<PnlBuild>();
    const ui::Item aside(&guide()->fader(), "aside");
    ASSERT_TRUE(waitUntilOpen(menu));
    const ui::Item tabs = menu.fader().findChild<QQuickItem*>("tabs");
    EXPECT_FALSE(desk->canvas.areaOf(aside).intersects(desk->canvas.areaOf(tabs)));
    menu.ShowCategory(BuildMenuCategories::production);
    EXPECT_TRUE(passFramesUntil([&] {
        const ui::Item tab = guide()->advice().control;
        return tab && tab.get() != card && !desk->canvas.areaOf(aside).intersects(desk->canvas.areaOf(tab));
    }));
    EXPECT_TRUE(saysToChooseTheHouse()) << adviceText();
}

TEST_F(TutorialTest, leavesTheEffectsOfTheNextForumInSightOnAPhone)
{
    desk->view.resize(844, 371);
    start(TutorialSections::Build);
    goTo(Build_Upgrade_Forum);
    ASSERT_TRUE(follow([&] { return adviceText() == Loc::FTUE::key_PressUpgradeButton(); })) << adviceText();
    const ui::Item effects = desk->canvas.find("PnlBuildingSelectOptions")->fader().findChild<QQuickItem*>("info");
    EXPECT_TRUE(leavesInSight(effects));
}

TEST_F(TutorialTest, showsAllMissingGoodsOnAPhone)
{
    desk->view.resize(844, 371);
    start(TutorialSections::Build);
    const auto namesWaterAndFish = [&] { return adviceText() == Loc::FTUE::key_NotifyNeedOfWaterAndFishForHouse(); };
    ASSERT_TRUE(follow(namesWaterAndFish)) << adviceText();
    const ui::Item goods = desk->canvas.find("PnlBuildingSelectOptions")->fader().findChild<QQuickItem*>("itemsGrid");
    EXPECT_TRUE(leavesInSight(goods));
}

TEST_F(TutorialTest, showsWhatClearingCostsOnAPhone)
{
    desk->view.resize(844, 371);
    start(TutorialSections::Build);
    goTo(Build_Fish_Farm_1);
    ASSERT_TRUE(follow([&] { return desk->canvas.findOpen("PnlBuildingRadialUI") != nullptr; })) << adviceText();
    const ui::Item words = desk->canvas.find("PnlBuildingRadialUI")->fader().findChild<QQuickItem*>("heading");
    EXPECT_TRUE(leavesInSight(words));
}

TEST_F(TutorialTest, showsTheLevelOfTheChosenBuildingOnAPhone)
{
    desk->view.resize(844, 371);
    start(TutorialSections::Build);
    goTo(Build_Upgrade_Forum);
    ASSERT_TRUE(follow([&] { return guide()->advice().control && pointsTo("IcnUpgrade"); })) << adviceText();
    EXPECT_TRUE(leavesInSight(desk->canvas.find("PnlBuildingRadialUI")->fader().findChild<QQuickItem*>("heading")));
    EXPECT_TRUE(leavesInSight(ui::Item(&guide()->fader(), "aside")));
}

TEST_F(TutorialTest, showsTheTimeOnTheCardOnAPhone)
{
    desk->view.resize(844, 371);
    start(TutorialSections::Build);
    goTo(Build_Upgrade_Forum);
    const std::vector<int32_t> oneOfEach(toInt(GameSettings::Tutorial_BuildCompleteCard) + 1, 1);
    const auto giveCards = [&] {
        client.cardCollection.takeOver({.command = ProfileCommands::GetCards, .cardCounts = oneOfEach});
    };
    ASSERT_TRUE(follow([&] { return guide()->advice().control && pointsTo("btnPlayCard"); }, giveCards))
        << adviceText();
    const ui::Item card = desk->canvas.find("BehaviourCardInformationPanel")->fader().findChild<QQuickItem*>("bCard");
    EXPECT_TRUE(leavesInSight(card));
}

/// Leaving the tutorial during a battle asks first, and then continues the battle without pauses.
TEST_F(TutorialTest, canBeLeftDuringABattle)
{
    start(TutorialSections::Fight);
    for (const TutorialStates lesson : {Fight_Battle, Fight_Battle_Hut}) {
        ASSERT_TRUE(follow([&] {
            return state() == lesson && client.scenes.IsInBattleScene() && guide()->advice().hasTarget();
        })) << adviceText();
        tapSideButton("btnSkip");
        frame();
        EXPECT_FALSE(guide()->advice().blocksOtherTaps());
        EXPECT_EQ(saysThatBarbariansLeave(), lesson == Fight_Battle) << "those in the hut stay";
        answer(lesson == Fight_Battle ? kNo : kYes);
        frame();
        if (lesson == Fight_Battle) { EXPECT_TRUE(guide()->advice().hasTarget()) << "the tutorial continues"; }
    }
    ASSERT_TRUE(waitFor([&] { return !guide(); }));
    const battle::SBattles& battle = *client.battles.currentBattle();
    // The countdown falls to 0, then the battle's ticks rise.
    const auto progress = [&] { return battle.gameTick() - battle.preGameTick(); };
    const int progressBefore = progress();
    client.battles.update(1);
    EXPECT_GT(progress(), progressBefore);
}

/// All other controls are disabled, and news arrives at the same time.
TEST_F(TutorialTest, canBeLeftWhileControlsAreDisabled)
{
    start(TutorialSections::Build);
    ASSERT_TRUE(waitFor([&] { return guide() != nullptr; }));
    frame();
    tapSideButton("btnSkip");
    desk->canvas.SetCanvasGroupsToInteractable(false);
    desk->announce(Topic::Empire);
    EXPECT_THAT(questionText(desk->canvas), testing::HasSubstr(Loc::FTUE::key_SkipTutorialPrizes()));
    EXPECT_TRUE(saysThatBarbariansLeave()) << "though the lesson is about building";
    answer(kYes);
    EXPECT_TRUE(waitFor([&] { return !guide(); }));
    frame();
    const Shard& shownCity = *client.shards.playingShard();
    EXPECT_FALSE(getGuidesBarbarians(shownCity, shownCity.findForumXYForUserID(client.user.userID)));
}

/// Otherwise the server would still refuse what the lessons don't allow, without a guide to explain it.
TEST_F(TutorialTest, canBeLeftWhileTheConnectionIsInterrupted)
{
    start(TutorialSections::Fight);
    frame();
    tapSideButton("btnSkip");
    player.http.loseCalls();
    answer(kYes);
    ASSERT_TRUE(waitFor([&] { return !guide(); }));
    for (int second = 0; second < 5; ++second) {
        frame();
        clock.now += 1s;
    }
    player.http.keepAnswers();
    clock.now += 5s;
    frame();
    EXPECT_EQ(state(), Completed);
}

TEST_F(TutorialTest, movesTheMapBackToTheTarget)
{
    start(TutorialSections::Fight);
    ASSERT_TRUE(follow([&] { return client.scenes.IsInBattleScene() && guide()->advice().spot; })) << adviceText();
    BattleMapView& view = desk->canvas.find<PnlBattleMap>()->view();
    const IPoint spot = *guide()->advice().spot;
    const auto isSeen = [&] {
        frame();
        return view.boundingRect().contains(view.camera().toScreen({double(spot.x), double(spot.y)}));
    };
    engine::Pose corner = view.camera().pose();
    corner.target = {0, 0};
    corner.zoom = view.camera().nearest;
    view.moveCamera().jumpTo(corner);
    ASSERT_FALSE(isSeen());
    EXPECT_TRUE(waitFor(isSeen));
}

/// Other panels can be opened, used and closed during a lesson, which continues afterwards.
TEST_F(TutorialTest, continuesAfterOtherPanels)
{
    start(TutorialSections::Build);
    ASSERT_TRUE(follow([&] { return guide()->advice().control && pointsTo(kHouseCard); })) << adviceText();
    const auto useAndClose = [&](const char* name) {
        auto* panel = desk->canvas.find(name);
        ASSERT_TRUE(panel) << name;
        ASSERT_TRUE(waitUntilOpen(*panel));
        for (int i = 0; i < 5; ++i) frame();
        ASSERT_EQ(desk->canvas.find(name), panel) << "it stays open";
        EXPECT_FALSE(guide()->advice().blocksOtherTaps());
        EXPECT_EQ(adviceText(), "");
        EXPECT_FALSE(ui::Item(&guide()->fader(), "FTUEAdvisor").isShown());
        desk->tap(ui::Item(&panel->fader(), "mainPanel/Content/btnExit"));
        ASSERT_TRUE(waitFor([&] { return !desk->canvas.find(name); }));
        frame();
        EXPECT_TRUE(guide()->advice().control && pointsTo(kHouseCard)) << adviceText();
    };
    tapSideButton("btnSettings");
    useAndClose("PnlSettings");
    // As by the button "i" of the card
    desk->canvas.to<ui::ways::City>().OpenBuildingTypeInfo(buildingTypes::House, 1);
    useAndClose("PnlBuildingSelectOptions");
    desk->canvas.to<ui::ways::Comms>().OpenReportsPanel();
    useAndClose("PnlReports");

    ASSERT_TRUE(follow([&] { return state() == Build_Upgrade_House_To_Level_2 && guide()->advice().spot; }))
        << adviceText();
    const Shard& city = *client.shards.playingShard();
    desk->canvas.open<PnlCoverage>(city.findUserForum(client.user.userID));
    EXPECT_TRUE(follow([&] { return state() == Build_Upgrade_House_To_Level_3; })) << adviceText();
}

/// While the first well fills there is nothing to do, so the player looks around.
TEST_F(TutorialTest, waitsUntilThePlayerHasReadAPage)
{
    start(TutorialSections::Build);
    const std::string pause = Loc::FTUE::key_AfterConnectingWellButBeforeShowingWater();
    ASSERT_TRUE(follow([&] { return adviceText() == pause; })) << adviceText();
    desk->canvas.to<ui::ways::City>().OpenBuildingTypeInfo(buildingTypes::House, 1);
    auto* page = desk->canvas.find("PnlBuildingSelectOptions");
    ASSERT_TRUE(page);
    for (int i = 0; i < 30; ++i) {
        tick();
        frame();
    }
    EXPECT_NE(adviceText(), pause) << "there is water by now";
    ASSERT_EQ(desk->canvas.findOpen("PnlBuildingSelectOptions"), page);
    EXPECT_FALSE(guide()->advice().blocksOtherTaps());
    desk->tap(ui::Item(&page->fader(), "mainPanel/Content/btnExit"));
    EXPECT_TRUE(follow([&] { return guide()->advice().isOnGoods; })) << adviceText();
}

/// After a long wait the guide allows other taps, as if it weren't there.
TEST_F(TutorialTest, leavesAPageOpenThatThePlayerHasChosen)
{
    start(TutorialSections::Fight);
    ASSERT_TRUE(follow([&] { return guide()->advice().spot.has_value(); })) << adviceText();
    guide()->DestroyPanel();
    Lessons lessons(desk->canvas);
    EXPECT_TRUE(lessons.next().spot);
    desk->canvas.to<ui::ways::Profile>().OpenResearchPanel();
    auto* page = desk->canvas.find("BehaviourPnlResearch");
    ASSERT_TRUE(page && waitUntilOpen(*page));
    const ui::Item exit = lessons.next().control;
    EXPECT_TRUE(exit && exit.get()->objectName() == "btnExit");
    EXPECT_EQ(desk->canvas.findOpen("BehaviourPnlResearch"), page);
}

TEST_F(TutorialTest, showsTheWayBackFromTheEmpireMap)
{
    start(TutorialSections::Build);
    client.scenes.OpenEmpireMap();
    ASSERT_TRUE(
        passFramesUntil([&] { return client.scenes.IsInEmpireScene() && guide()->advice().control.isShown(); }));
    EXPECT_EQ(adviceText(), Loc::General::key_GoBackToCity());
    EXPECT_FALSE(guide()->advice().blocksOtherTaps());
    followAdvice();
    EXPECT_TRUE(passFramesUntil([&] { return client.scenes.IsInShardScene(); }));
}

TEST_F(TutorialTest, letsTheSettingsCloseBeforeTheChoiceOfAPath)
{
    tapSideButton("btnSettings");
    frame();
    auto* settings = desk->canvas.find("PnlSettings");
    ASSERT_TRUE(settings && waitUntilOpen(*settings));
    desk->tap(ui::Item(&settings->fader(), "mainPanel/Content/btnExit"));
    EXPECT_TRUE(waitFor([&] { return !desk->canvas.find("PnlSettings"); }));
}

TEST_F(TutorialTest, continuesAfterABuildingWasMovedAway)
{
    start(TutorialSections::Build);
    bool isCarried = false;
    const auto carryAway = [&] {
        PlacementBuildingSprite& ghost = CityMap::of(desk->canvas)->ghost();
        if (isCarried || !ghost.isActive() || !guide()->advice().control || !pointsTo("IcnAccept")) return;
        isCarried = true;
        ghost.SetMapPosition(ghost.GetMapPosition() + IPoint(6, 0));
        frame();
        EXPECT_TRUE(guide()->advice().spot) << "the guide shows the right place";
    };
    EXPECT_TRUE(follow([&] { return state() == Build_Well; }, carryAway)) << adviceText();
    EXPECT_TRUE(isCarried);
}

/// A player who doesn't follow the guide for some time may choose another building.
TEST_F(TutorialTest, doesntAskToPutAnotherBuildingOnItsMark)
{
    start(TutorialSections::Build);
    const Lessons lessons(desk->canvas);
    const auto road = [&] { return lessons.control("PnlBuild", "card" + QString::number(toInt(buildingTypes::Road))); };
    ASSERT_TRUE(follow([&] { return state() == Build_Well && road(); })) << adviceText();
    ui::Button(road()).press();
    const auto pointsToCancel = [&] {
        tick();
        frame();
        EXPECT_FALSE(guide()->advice().spot) << adviceText();
        return guide()->advice().control && pointsTo("IcnCancel");
    };
    EXPECT_TRUE(waitFor(pointsToCancel)) << adviceText();
    EXPECT_TRUE(follow([&] { return state() != Build_Well; })) << adviceText();
}

/// The player may have upgraded the first well with the wood for the second one, or built other roads with the stone
/// for the road of the lesson.
TEST_F(TutorialTest, showsWhereToFindGoodsThatWereSpent)
{
    start(TutorialSections::Build);
    for (const auto& [lesson, goods] :
         {std::pair(Build_Well, Commodities::Wood), {Build_PlaceRoad, Commodities::Stone}}) {
        city().getUserShardResources(citizen().userID)->setCommodity(goods, 0);
        goTo(lesson);
        ASSERT_TRUE(follow([&] { return state() != lesson; })) << nameOf(lesson) << ": " << adviceText();
    }
}

/// While the first house is built, the player is free and may build the well somewhere else. The lesson about water
/// needs a road there.
TEST_F(TutorialTest, asksForARoadToAWellThatStandsElsewhere)
{
    start(TutorialSections::Build);
    ASSERT_TRUE(follow([&] { return state() == Build_Well; })) << adviceText();
    ASSERT_FALSE(guide()->advice().blocksOtherTaps());
    const auto planFarFromForum = [&] {
        const Shard& city = *client.shards.playingShard();
        const IPoint forum = city.findForumXYForUserID(client.user.userID);
        for (const IPoint tile : allTiles()) {
            const PlaceBuildingParams well = placement(buildingTypes::Well, tile);
            if (std::abs(tile.x - forum.x) > 8 && client.check<PlaceBuilding>(well) == kAccepted) return well;
        }
        return PlaceBuildingParams();
    };
    EXPECT_TRUE(client.act<PlaceBuilding>(planFarFromForum()));
    ASSERT_TRUE(follow([&] { return adviceText() == Loc::General::key_NoRoadRoute(); })) << adviceText();
    EXPECT_EQ(state(), Build_Collect_Water);
    EXPECT_FALSE(guide()->advice().blocksOtherTaps()) << "the player can lay the road";
    // A well with a road will do, whatever the other one contains.
    const Shard& city = *client.shards.playingShard();
    const IPoint tile = GetBuildingTopTileRelativeToForum(city, *city.getUserForum(client.user.userID),
                                                          getTutorialPlace("wellIPoint"), buildingTypes::Well);
    EXPECT_TRUE(client.act<PlaceBuilding>(placement(buildingTypes::Well, tile)));
    EXPECT_TRUE(follow([&] { return state() == Build_Upgrade_House_To_Level_2; })) << adviceText();
}

/// The player may have sent the legion home after the first battle.
TEST_F(TutorialTest, refillsALegionInItsBarracks)
{
    start(TutorialSections::Fight);
    ASSERT_TRUE(follow([&] { return state() == Fight_Refresh_Troops; })) << adviceText();
    const Legion legion = client.user.Player::legions.front();
    EXPECT_TRUE(client.act<SetEntityUnitTarget>(ReturnLegionToBarracks::orderTo(legion)));
    EXPECT_TRUE(follow([&] { return state() != Fight_Refresh_Troops; })) << adviceText();
}

TEST_F(TutorialTest, acceptsATapOnTheEnemy)
{
    start(TutorialSections::Fight);
    ASSERT_TRUE(follow([&] { return guide()->advice().control && pointsTo("target"); })) << adviceText();
    const IPoint camp = *guide()->advice().spot;
    tapOn(camp + IPoint(4, 4));
    frame();
    EXPECT_TRUE(pointsTo("target")) << "a tap beside the enemy has no effect, " << adviceText();
    tapOn(camp);
    EXPECT_TRUE(passFramesUntil([&] { return client.scenes.IsInBattleScene(); }));
}

/// While the answer is on its way, the prize isn't offered again.
TEST_F(TutorialTest, offersEachPrizeOnce)
{
    start(TutorialSections::Fight);
    ASSERT_TRUE(follow([&] { return guide()->advice().control && pointsTo("btnClaimReward"); })) << adviceText();
    ui::Button(guide()->advice().control).press();
    ASSERT_TRUE(waitFor([&] { return !desk->canvas.find("pnlReward"); }));
    player.http.holdsCalls = true;
    ASSERT_TRUE(client.user.tutorial.isAsking());
    constexpr int kAfterRetry = 4500;  // milliseconds; the guide tries again after four seconds
    const bool isOfferedAgain = QTest::qWaitFor(
        [&] {
            frame();
            return desk->canvas.find("pnlReward") != nullptr;
        },
        kAfterRetry);
    EXPECT_FALSE(isOfferedAgain);
    player.http.holdsCalls = false;
    frame();
    EXPECT_THAT(player.errors, IsEmpty());
    EXPECT_NE(client.user.tutorial.CurrentTutorialState, Fight_Battle_Prize);
}

/// Taps random places and closes whatever is open. The result depends on the speed of animations, so this test runs
/// only by hand: SEED=1, 2, …
TEST_F(TutorialTest, DISABLED_succeedsDespiteRandomTaps)
{
    std::mt19937 dice(unsigned(qEnvironmentVariableIntValue("SEED")));
    const auto interfere = [&] {
        if (dice() % 4) return;
        const QPoint pixel(int(dice() % 1920), int(dice() % 1080));
        if (dice() % 3 == 0) desk->canvas.stepBack();
        else desk->tap(pixel);
        frame();
        // Cancels the question whether to leave the tutorial.
        desk->canvas.close<ui::BehaviourQuestionPanel>();
    };
    for (const TutorialSections section : {TutorialSections::Fight, TutorialSections::Build}) {
        const auto states = playPath(section, interfere);
        ASSERT_EQ(states.back(), Completed) << nameOf(states.back()) << ": " << adviceText();
    }
}

}
