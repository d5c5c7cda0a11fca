/*
 * Plays a legion's life on the city map and in its barracks as a player would, with taps, drags,
 * keys and buttons, and checks what the screen shows and what the server has done. The Campaign
 * fixture gives access to two copies of the state: world and citizen() belong to the server,
 * client and shard() to the player. Orders and answers pass between them in player.update(), so a
 * test calls it before it looks at the other side. Many tests edit just one copy, to bring about a
 * case that the other side doesn't know. Map tests mostly begin with selecting an army; for the
 * player's own legion this starts SendLegionMode, from which a march is planned or a target
 * chosen. Pixels depend on the camera, which therefore has to be placed first.
 */
#include "client/city/BuildingOverlays.h"
#include "client/city/TileSpriteData.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "loc/texts/Reports.h"
#include "model/actions/LegionOrders.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/Tiles.h"
#include "screens/army/BarracksView.h"
#include "screens/army/SubPnlBarracks.h"
#include "screens/city/BuildingTroubles.h"
#include "screens/city/CityLegions.h"
#include "screens/city/CityMap.h"
#include "screens/city/EntitySelectedCanvas.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/modes/ChooseTargetMode.h"
#include "screens/city/modes/MoveBuildingMode.h"
#include "screens/city/modes/SendLegionMode.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/GoToLegion.h"
#include "ui/Reach.h"
#include "ui/tests/Messages.h"
#include "ui/ways/Fort.h"
#include "ui/ways/Profile.h"
#include "world/war/Legions.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <utility>

namespace {

// A resupply fills a cohort up to this number. The price test uses it as well, so that the present
// troops count in full when they are exchanged.
constexpr int kFullCohort = 4;   // soldiers
constexpr int kNoBuilding = -1;  // the barracks' panel gets the legion's ID instead

/// A player in a city, whose first legion stands before the barracks.
struct Campaign : PlayerAtDesk {
    // New players get barracks and a legion only on a map with land around the city.
    Campaign() : PlayerAtDesk(loadEmpire()) {}

    void SetUp() override
    {
        // The base class comes first, because the lines below need its client and its player.
        // Errors are collected before the city opens, so a test that expects player.errors to be
        // empty covers the opening too.
        PlayerAtDesk::SetUp();
        collectErrors(client, player.errors);
        // Hands the server's legions to the client. Tests that edit citizen().legions later call
        // setLegions() again to pass the edit on.
        client.user.legions.setLegions(citizen().legions, /*initial=*/true);
        openCity();
        player.update();
    }
    // Reads the server's list anew at each call, so it shows the state after the latest update.
    // The list must not be empty. The two markers below are looked up through this legion and are
    // dereferenced unchecked, so they may be used only while it stands in the city.
    const Legion& legion() { return citizen().legions.front(); }
    /// The legion on the server's map of the city.
    EPtr marker() { return *findMarker(world.firstCity(), legion()); }
    /// The same on the map that the client shows.
    EPtr shownMarker() { return *client.shards.entity(marker().entityID()); }
    CityMap& map() { return *CityMap::of(desk->canvas); }
    /// Opens the ring around an army.
    void selectArmy(const EPtr& army) { map().legions().OpenLegionMarkerSelectOptions(army.entityID()); }
    // Needs an army that was selected before, as the result of find() isn't checked. The orders
    // are in the ring's group "buttons".
    ui::Item ringOfArmy() { return {&desk->canvas.find<EntitySelectedCanvas>()->fader(), "ring"}; }
    /// Opens the barracks' panel for the first legion. Returns its content.
    ui::Item openBarracks()
    {
        auto& barracks = desk->canvas.open<SubPnlBarracks>(kNoBuilding, legion().legionID);
        // Lets the calls of the freshly opened panel be answered before a test looks for cohorts
        // and offers in it.
        player.update();
        return {&barracks.fader(), "mainPanel/Content"};
    }
    // Jumps instead of gliding, so that pixelOf() can be used right afterwards. A pixel that was
    // computed before the jump belongs to another tile.
    void lookAt(IPoint tile) { map().view().moveCamera().jumpTo({worldOf(tile), 1}); }
    /// Puts an army of barbarians on this tile of the client's map. The server doesn't know it.
    EPtr addBarbarians(IPoint tile)
    {
        // The setters of EPtr reach the army in the shard, so changing the local variable changes
        // the map. A test that wants the open selection to notice the newcomer calls refresh()
        // afterwards.
        Shard& city = shard();
        EPtr raider = *city.getEPtr(setUpMarker(city, tile, PlayerID::Nobody));  // a legion's, at first
        raider.set_E1_Type(entityType::Barbarian);
        return raider;
    }
    /// From a legion up to its banner, in pixels. Trees may cover the legion, but not the banner.
    static constexpr QPointF kBannerHeight{0, 66};
    /// Returns the middle of a tile on the screen.
    QPointF pixelOf(IPoint tile) { return map().view().camera().toScreen(middleOfGround(tile)); }
};

// Follows one march from selection to return. The first tap on a tile only plans the way, and a
// later tap on the same tile confirms it. The server's marker is compared after each step, since
// the client's ghost of the legion could be at the goal without any order having been sent.
TEST_F(Campaign, aSelectedLegionMarchesToATappedTile)
{
    const IPoint home = tileOf(marker());
    lookAt(home);
    // Pixels count downwards, so subtracting 66 from y hits a point 66 pixels higher, on the
    // banner.
    desk->tap(pixelOf(home) - kBannerHeight);
    EXPECT_TRUE(desk->canvas.find<EntitySelectedCanvas>());
    EXPECT_TRUE(desk->canvas.modes.as<SendLegionMode>());

    const IPoint target = home + IPoint(3, 1);
    // Evaluated anew at each check: false while the legion is merely selected, true while a
    // planned march waits for its tick, false again once the legion is sent.
    const auto makesRoom = [&] { return desk->canvas.find("PnlShardMap")->fader().property("makesRoom").toBool(); };
    EXPECT_FALSE(makesRoom());
    desk->tapTwice(pixelOf(target));  // shows the way, but must not send
    player.update();
    EXPECT_EQ(tileOf(marker()), home);
    EXPECT_TRUE(makesRoom()) << "the buttons around the map make room for the tick";
    desk->tap(pixelOf(target));  // sends the legion
    player.update();
    EXPECT_EQ(tileOf(marker()), target);
    EXPECT_FALSE(makesRoom());
    EXPECT_FALSE(desk->canvas.modes.current());
    EXPECT_THAT(player.errors, testing::IsEmpty());

    // The march is over, so the legion is free to be called back. The check asks only that it has
    // left the target, not on which tile before the barracks it arrives.
    client.act<ReturnLegionToBarracks>(ReturnLegionToBarracks::orderTo(legion()));
    player.update();
    EXPECT_NE(tileOf(marker()), target);
}

/// At the window's edge it would seem to belong to the army that stands there.
TEST_F(Campaign, theRingOfAnArmyLeavesTheWindowWithIt)
{
    const IPoint home = tileOf(marker());
    lookAt(home);
    selectArmy(marker());
    // Seeing the ring first is essential: the wait for its disappearance would also succeed for a
    // ring that never opened.
    EXPECT_TRUE(waitFor([&] { return ringOfArmy().isShown(); }));
    lookAt(home + IPoint(-25, 25));
    EXPECT_TRUE(waitFor([&] { return !ringOfArmy().isShown(); }));
}

/// The player may have gone on to other work, in the city or in another scene, which the empire map would close.
TEST_F(Campaign, aLateAnswerOpensTheEmpireMapOnlyFromTheCity)
{
    SceneUpdater& scenes = client.scenes;
    Shard& city = world.firstCity();
    // Both copies of the city lose their huts, so that neither the server nor the client has this
    // reason to refuse the order.
    for (Shard* image : {&city, &shard()})  // huts would keep the legion in
        for (const Building& hut : getBarbHuts(*image)) removeBuilding(*image, hut, Remains::Grass);
    // What the player turns to while the answer is under way. None must come last: it is the round
    // that really opens the empire map, and the loop has no way back to the city for it.
    enum class Work { Fort, Building, Page, None };
    for (const Work work : {Work::Fort, Work::Building, Work::Page, Work::None}) {
        // While this is set, the server carries out the order but the client doesn't get the
        // answer. Releasing it further down delivers the answer late, when the player is already
        // busy elsewhere.
        player.http.holdsCalls = true;
        map().legions().leaveCity(marker().entityID());
        player.update();
        // Proves that the order has reached the server. Otherwise the closed empire map would only
        // show that nothing had happened at all.
        ASSERT_FALSE(isInCity(legion()));
        if (work == Work::Fort) desk->canvas.to<ui::ways::Fort>().OpenLegionFortSetup(legion().legionID);
        if (work == Work::Building) desk->canvas.open<PnlBuild>();
        if (work == Work::Page) desk->canvas.to<ui::ways::Profile>().OpenResearchPanel();
        player.update();
        player.http.holdsCalls = false;
        player.update();
        EXPECT_EQ(scenes.IsInEmpireScene(), work == Work::None);
        if (work == Work::None) continue;
        if (auto* menu = desk->canvas.find<PnlBuild>()) menu->DestroyPanel();
        desk->canvas.closePanelsOverMap();
        // The legion returns for the next round.
        scenes.OpenShardScene();
        client.act<ReturnLegionToBarracks>(ReturnLegionToBarracks::orderTo(legion()));
        player.update();
        tick();  // the update that shows the legion in the city again
    }
}

TEST_F(Campaign, theOrdersOfALegionAtTheScreensTopCanBeTapped)
{
    const IPoint home = tileOf(marker());
    // World coordinates grow upwards here, unlike pixels. With 340 less in y the camera's middle
    // lies below the legion, which thus stands near the top of the window, where buttons above it
    // would run out of the picture.
    map().view().moveCamera().jumpTo({worldOf(home) - QPointF(0, 340), 1});
    selectArmy(marker());
    const ui::Group buttons(ringOfArmy(), "buttons");
    // all_of() is true for an empty group, so without this line a ring with no buttons would pass
    // the test.
    ASSERT_GT(buttons.count(), 0);
    EXPECT_TRUE(waitFor([&] {
        return std::ranges::all_of(buttons.entries(), [](QQuickItem* button) { return ui::isWithinReach(*button); });
    }));
}

/// Collecting goods on the map doesn't end the legion's selection.
TEST_F(Campaign, goodsAreFetchedWhileALegionIsSelected)
{
    const Shard& city = shard();
    Building forum = *city.getUserForum(client.user.userID);
    // The forum is edited directly in the client's city. The announcement that follows tells the
    // views about it, so that the bubble with the taxes appears.
    forum.set_B4_Stored_Forum_Tax(5000);
    desk->announce(Topic::City);
    selectArmy(marker());
    map().view().CenterCameraToBuilding(forum);
    // The camera would still be on its way to the forum, and the pixel computed next would miss
    // the bubble.
    map().view().skipGlide();
    const QPointF taxes = map().view().bubblePixel(anchorOf(forum));
    // bubbleAt() gives a valid tile only where a bubble hangs. The check before the tap makes sure
    // that its absence afterwards is the tap's doing; no update lies between, so the client must
    // hide the bubble at once.
    ASSERT_TRUE(map().view().bubbleAt(taxes).isTile());
    desk->tap(taxes);
    EXPECT_FALSE(map().view().bubbleAt(taxes).isTile()) << "the taxes are on their way";
    EXPECT_TRUE(desk->canvas.modes.as<SendLegionMode>());
}

TEST_F(Campaign, aTickSendsTheLegionAndACrossCancels)
{
    const IPoint home = tileOf(marker());
    const IPoint target = home + IPoint(3, 1);
    lookAt(home);
    desk->tap(pixelOf(home));
    desk->tap(pixelOf(target));
    // A QPointer turns null when its object is deleted. This lets the test tell three states
    // apart: hidden after the cross, still alive right after its own click, and deleted some time
    // later, which the last line waits for.
    const QPointer<QQuickItem> tick = map().view().findChild<QQuickItem*>("send");
    const ui::Item cross = map().view().findChild<QQuickItem*>("stay");
    ASSERT_TRUE(tick && cross);
    // The cross takes back the plan but not the selection: the next tap on the tile plans the
    // march again and shows the same two buttons.
    ui::Button(cross).press();
    EXPECT_FALSE(tick->isVisible() || cross.isShown());
    desk->tap(pixelOf(target));
    EXPECT_TRUE(tick->isVisible() && cross.isShown());
    ui::Button(ui::Item(tick)).press();
    EXPECT_TRUE(tick) << "no button is deleted while it handles its click";
    EXPECT_FALSE(desk->canvas.modes.current());
    player.update();
    EXPECT_EQ(tileOf(marker()), target);
    EXPECT_TRUE(waitFor([&] { return !tick; }));
}

/// A long way is marched in steps, even if the first one leads away from the goal.
TEST_F(Campaign, aLegionMarchesAroundACanal)
{
    const IPoint home = tileOf(marker());
    // Builds a wall of 36 mountain tiles, from 17 below to 18 above the legion's row, two columns
    // beside it. The goal is 12 columns away on the other side, so the straight way is closed and
    // the legion has to walk along the wall first. The wall exists on the client's map, where the
    // way is planned.
    for (int y = -17; y <= 18; ++y) shard().tile(home + IPoint(2, y)).set_type(logicType::Mountain);
    lookAt(home);
    desk->tap(pixelOf(home));
    desk->tap(pixelOf(home + IPoint(12, 0)));
    const ui::Item tick = map().view().findChild<QQuickItem*>("send");
    // A visible tick means that a way was found. The march itself isn't sent, since the server
    // doesn't know the wall.
    EXPECT_TRUE(tick && tick.isShown());
}

TEST_F(Campaign, aDraggedLegionAsksBeforeAMarchThatHasACost)
{
    const IPoint home = tileOf(marker());
    const IPoint target = home + IPoint(3, 1);
    // Selects the legion anew, because each round before has ended its selection, and drags it in
    // thirds of the way. The moves in between make it a drag; a press and a release alone would be
    // two points without a path.
    const auto dragLegion = [&] {
        lookAt(home);
        selectArmy(marker());
        QTest::mousePress(&desk->view, Qt::LeftButton, {}, pixelOf(home).toPoint());
        for (const int step : {1, 2, 3})
            QTest::mouseMove(&desk->view, (pixelOf(home) + (pixelOf(target) - pixelOf(home)) * step / 3).toPoint());
        QTest::mouseRelease(&desk->view, Qt::LeftButton, {}, pixelOf(target).toPoint());
    };
    const auto isAsked = [&] {  // hidden buttons of an earlier question may still exist
        return std::ranges::any_of(map().view().findChildren<QQuickItem*>("send"), &QQuickItem::isVisible);
    };
    const int64_t userID = client.user.userID;
    Shard& city = shard();
    ShardResources store = *city.getUserShardResources(userID);
    EPtr clientsMarker = shownMarker();
    // Kept so that the second and third round can be played as the owner again.
    const PlayerID ownPlayer = clientsMarker.E2_Player();
    // As a visitor, the player pays for each march.
    store.set_SR8_UserID(userID + 1);
    // Slot and marker are changed only in the client's copy, and the server would still let the
    // legion go for nothing. If it stays at home, the client has held the order back until the
    // player agrees.
    clientsMarker.set_E2_Player(PlayerID::Visitor);
    dragLegion();
    player.update();
    EXPECT_EQ(tileOf(marker()), home);
    EXPECT_TRUE(isAsked());
    // Leaves the question unanswered and drops it together with the selection. The next drag must
    // raise its own question.
    map().legions().RemoveCharacterControls();
    store.set_SR8_UserID(userID);
    clientsMarker.set_E2_Player(ownPlayer);

    EPtr enemy = addBarbarians(target + IPoint(1, 0));  // this enemy would hold the legion there
    dragLegion();
    player.update();
    EXPECT_EQ(tileOf(marker()), home);
    EXPECT_TRUE(isAsked());
    map().legions().RemoveCharacterControls();
    // With the cost and the enemy both gone, the same drag sends the legion without asking. This
    // shows that the two refusals above came from their causes and not from the way of dragging.
    removeArmy(city, enemy);
    dragLegion();
    player.update();
    EXPECT_EQ(tileOf(marker()), target);
}

TEST_F(Campaign, escapeAndASecondFingerEndADragWithoutAMarch)
{
    const IPoint home = tileOf(marker());
    QQuickView* window = &desk->view;
    // Pixels from the legion to where the drag leads, far enough that it can't pass for a tap.
    const QPoint aside(150, 60);
    const auto select = [&] {
        lookAt(home);
        selectArmy(marker());
        return pixelOf(home).toPoint();
    };
    QPoint pixel = select();
    QTest::mousePress(window, Qt::LeftButton, {}, pixel);
    for (const int step : {1, 2, 3}) QTest::mouseMove(window, pixel + aside * step / 3);
    desk->press(Qt::Key_Escape);
    // One pixel beyond the last move, so that the pointer really moves after Escape while the
    // button is still down. Neither this move nor the release may revive the drag.
    QTest::mouseMove(window, pixel + aside + QPoint(1, 0));
    QTest::mouseRelease(window, Qt::LeftButton, {}, pixel + aside + QPoint(1, 0));
    player.update();
    EXPECT_EQ(tileOf(marker()), home);

    // Starts over with the camera on the legion, as the first half of the test may have changed
    // both the view and the selection.
    pixel = select();
    QTest::touchEvent(window, fingers()).press(0, pixel, window);
    // QTest sends a touch event when the temporary object dies at the end of the statement, so
    // each of these statements is one event for both fingers. The second finger lands before the
    // first has moved; then they move apart as for zooming, and lifting them must not count as
    // dropping the legion.
    QTest::touchEvent(window, fingers()).move(0, pixel, window).press(1, pixel + aside, window);
    QTest::touchEvent(window, fingers()).move(0, pixel - aside, window).move(1, pixel + 2 * aside, window);
    QTest::touchEvent(window, fingers()).release(0, pixel - aside, window).release(1, pixel + 2 * aside, window);
    player.update();
    EXPECT_EQ(tileOf(marker()), home);
}

TEST_F(Campaign, theFallOfTheLastHutIsReported)
{
    Shard& city = shard();
    const Building forum = *city.getUserForum(client.user.userID);
    const std::vector<Building> huts = getInactiveBarbHutList(city, forum);
    // With no hut the loop below would do nothing, and no message could be expected.
    ASSERT_FALSE(huts.empty());
    auto& note = desk->canvas.openOnce<ui::BehaviourTooltipFloat>();
    for (Building hut : huts) {
        // Each round first clears what the round before has shown. The text that is read after the
        // loop therefore stems from the last hut.
        note.DeactivateToolTip();  // hides the message about the number of huts left
        // The loop's variable is a copy, but its setter reaches the building in the client's city.
        // The type Empty takes it from the huts that count.
        hut.set_Type(buildingTypes::Empty);
        desk->announce(Topic::City);
    }
    EXPECT_EQ(messageText(desk->canvas), Loc::Battles::key_WayOutIsFree());
}

TEST_F(Campaign, aSelectedLegionsReachFollowsItsLevel)
{
    selectArmy(marker());
    EPtr clientsMarker = shownMarker();
    constexpr int kReach = 7;  // tiles, as many as the legion's level
    clientsMarker.set_E1_level(kReach);
    // The legion was selected with its former level. The refresh must carry the new one into the
    // preview that is already open, without another selection.
    map().legions().refresh();
    EXPECT_EQ(map().legions().ghost().preview().reach, kReach);
}

TEST_F(Campaign, selectingAnArmyDeselectsTheBuilding)
{
    Shard& city = shard();
    const IPoint home = tileOf(marker());
    const EPtr raider = addBarbarians(home + IPoint(9, 0));
    const auto barracks = findBarracks(city, marker().E2_Player(), legion().legionID);
    ASSERT_TRUE(barracks);
    desk->canvas.openOnce<PnlBuildingRadialUI>().SetSelectedBuilding(barracks->buildingID);
    // Selecting a building has started a mode of its own. It must be running here, or the later
    // check that no mode is left would prove nothing.
    ASSERT_TRUE(desk->canvas.modes.as<MoveBuildingMode>());
    selectArmy(raider);
    // Unlike the player's own legion, barbarians can't be sent anywhere, so their selection leaves
    // no mode behind.
    EXPECT_FALSE(desk->canvas.modes.current());
    EXPECT_EQ(map().legions().selectedEntity(), raider.entityID());

    moveLegionTo(city, raider, home + IPoint(12, 0));  // when the army marches on, the selection ends
    map().legions().refresh();
    // Zero means that no army is selected.
    EXPECT_EQ(map().legions().selectedEntity(), 0);
}

/// Players expect the legion beside an enemy to fight, not the city watch.
TEST_F(Campaign, theSwordOverAnEnemyOffersTheLegionBesideIt)
{
    Shard& city = shard();
    // The first building that the user has serves as the city watch; which one it is doesn't
    // matter. There has to be a watch, since otherwise the sword would have only the legion to
    // offer and no question would come.
    Building watch = city.getUserBuildings(client.user.userID).front();
    watch.set_buildingUpgradeRank(1);
    cityWatchUpgraded(city, watch);
    const EPtr raider = addBarbarians(tileOf(marker()) + IPoint(1, 0));
    selectArmy(raider);
    ui::Button(ui::Group(ringOfArmy(), "buttons").entries().front()).press();
    EXPECT_EQ(questionText(desk->canvas), Loc::Battles::key_LegionOrCityWatch());
    // Agreeing means the legion. The selection then passes from the enemy to the legion beside it,
    // and the player goes on to choose the target.
    pressAnswer(desk->canvas);
    EXPECT_TRUE(desk->canvas.modes.as<ChooseTargetMode>());
    EXPECT_EQ(map().legions().selectedEntity(), marker().entityID());
}

/// Many players' legions stand in a town. The client asks for their owners' names at most once a minute.
TEST_F(Campaign, eachStrangersLegionShowsItsOwnersName)
{
    const std::string names[] = {"Bruno", "Clara"};
    std::vector<int> markers;
    for (const std::string& name : names) {
        // The list grows by one in each round, so the strangers stand one and two tiles beside the
        // player's legion and never on the same tile.
        const IPoint tile = tileOf(marker()) + IPoint(int(markers.size()) + 1, 0);
        EPtr stranger = *shard().getEPtr(setUpMarker(shard(), tile, PlayerID::Nobody));
        // The legion and its owner exist on the server, while the marker is only on the client's
        // map. The legion's ID connects them, so that the client can learn the name of the owner.
        stranger.set_E4_LegionOrArmyID(enlist(world.addPlayer(name), world.firstShardID()).legionID);
        markers.push_back(stranger.entityID());
    }
    // Both markers are on the map before the first is selected, and the test doesn't move the
    // clock between the rounds. The second name must be known although the client may not be
    // allowed to ask again yet.
    for (size_t i = 0; i < markers.size(); ++i) {
        map().legions().OpenLegionMarkerSelectOptions(markers[i]);
        player.update();
        const ui::Item banner(&desk->canvas.find<EntitySelectedCanvas>()->fader(), "LegionBanner");
        EXPECT_EQ(banner.value("heading").toString().toStdString(), names[i]);
    }
}

/// The tap that was meant for the enemy must not hit what is in its place.
TEST_F(Campaign, anEnemyThatLeavesBeforeTheAttackIsReported)
{
    const IPoint home = tileOf(marker());
    for (const bool choosesTarget : {false, true}) {  // for the legion; otherwise the ring of the enemy is open
        EPtr raider = addBarbarians(home + IPoint(1, 0));
        selectArmy(choosesTarget ? marker() : raider);
        auto* ring = desk->canvas.find<EntitySelectedCanvas>();
        ASSERT_TRUE(ring);
        if (choosesTarget) ring->chooseTarget();
        EXPECT_EQ(desk->canvas.modes.as<ChooseTargetMode>() != nullptr, choosesTarget);
        // The enemy vanishes from the client's map alone, without a battle or an order. refresh()
        // has to discover this by itself, in either way of attacking.
        removeArmy(shard(), raider);
        map().legions().refresh();
        EXPECT_EQ(questionText(desk->canvas), Loc::Battles::key_EnemyIsGone());
        pressAnswer(desk->canvas);
        map().legions().RemoveCharacterControls();
        // The panel may take a while to disappear. If the next round began earlier, it could read
        // this round's question and pass without one of its own.
        EXPECT_TRUE(waitFor([&] { return !desk->canvas.find<ui::BehaviourQuestionPanel>(); }));
    }
}

TEST_F(Campaign, aPlannedMarchShowsWhenAnEnemyBlocksIt)
{
    const IPoint home = tileOf(marker());
    const IPoint target = home + IPoint(3, 1);
    lookAt(home);
    desk->tap(pixelOf(home));
    desk->tap(pixelOf(target));
    const ui::Item tick = map().view().findChild<QQuickItem*>("send");
    ASSERT_TRUE(tick && tick.isShown());
    // The enemy arrives when the march is already planned. The tick must stay, so that pressing it
    // can tell the reason, while the text beside it changes from the price to the obstacle.
    addBarbarians(home + IPoint(1, 0));
    map().legions().refresh();
    EXPECT_TRUE(tick.isShown());
    const std::string reason = explainRefusal(ErrorCodes::ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE);
    // Looks through the items of the map for the text, wherever it is shown. An item that lacks
    // the property yields an empty string, which doesn't equal the reason.
    const auto showsReason = [&](const QQuickItem* item) {
        return item->property("markup").toString().toStdString() == reason;
    };
    EXPECT_TRUE(std::ranges::any_of(map().view().findChildren<QQuickItem*>(), showsReason)) << "in place of the price";

    // The press sends nothing: it shows the reason, and the legion stays selected. The news that
    // is told right afterwards must not push the reason aside.
    ui::Button(tick).press();
    desk->canvas.news.tell("Barbarians have come.");
    EXPECT_EQ(messageText(desk->canvas), reason) << "more urgent than other news";
    EXPECT_EQ(map().legions().selectedEntity(), marker().entityID());
}

TEST_F(Campaign, aLegionThatEnemiesHoldCannotBeCalledHome)
{
    const IPoint home = tileOf(marker());
    const IPoint target = home + IPoint(3, 1);
    Shard& city = shard();
    moveLegionTo(city, shownMarker(), target);
    // An empty text means that nothing keeps the legion from going home. Asking before the enemy
    // arrives ties the refusal below to the enemy and not to the place.
    EXPECT_EQ(ui::whyNotToBarracks(desk->canvas, legion()), "");
    addBarbarians(target + IPoint(1, 0));
    EXPECT_EQ(ui::whyNotToBarracks(desk->canvas, legion()),
              explainRefusal(ErrorCodes::ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE));
}

/// A legion that enemies hold can't be dragged; a message says why.
TEST_F(Campaign, aLegionThatEnemiesHoldSaysSoWhenItIsDragged)
{
    const IPoint home = tileOf(marker());
    addBarbarians(home + IPoint(1, 0));
    lookAt(home);
    selectArmy(marker());
    // The same tile has the same pixel only as long as the camera stands still, so comparing the
    // two at the end reveals a map that was dragged along.
    const QPointF pixelBefore = pixelOf(home);
    const QPoint banner = (pixelBefore - kBannerHeight).toPoint();
    QTest::mousePress(&desk->view, Qt::LeftButton, {}, banner);
    QTest::mouseMove(&desk->view, banner + QPoint(200, 0));
    QTest::mouseRelease(&desk->view, Qt::LeftButton, {}, banner + QPoint(200, 0));
    EXPECT_THAT(player.errors,
                testing::ElementsAre(ErrorCodes::ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE));
    EXPECT_EQ(pixelOf(home), pixelBefore) << "the map must not be dragged instead";
}

TEST_F(Campaign, eachTargetCanBeTapped)
{
    const IPoint home = tileOf(marker());
    addBarbarians(home + IPoint(1, 0));
    EPtr secondArmy = addBarbarians(home + IPoint(0, 1));
    selectArmy(marker());
    // Targets are gathered when the mode begins, so both enemies have to be on the map before this
    // line.
    ASSERT_TRUE(desk->canvas.modes.begin<ChooseTargetMode>(map().legions()));
    // Each target is marked by a medal.
    const auto medals = [&] { return map().view().findChildren<QQuickItem*>("target"); };
    ASSERT_EQ(medals().size(), 2);
    // At the farthest zoom the two neighbours are closest together on the screen. If their medals
    // keep apart here, a finger can pick either of them.
    map().view().moveCamera().jumpTo({worldOf(home), map().view().camera().farthest});
    // Fetches the medals again at each call instead of keeping pointers, since the map may replace
    // or delete them while the test waits.
    const auto areaOf = [&](int medal) { return desk->canvas.areaOf(medals()[medal]); };
    EXPECT_TRUE(waitFor([&] { return !areaOf(0).intersects(areaOf(1)); }));

    removeArmy(shard(), secondArmy);
    map().legions().refresh();
    EXPECT_TRUE(waitFor([&] { return medals().size() == 1; }));
}

TEST_F(Campaign, anArmyInBattleTellsHowLongItIsBusy)
{
    EPtr raider = addBarbarians(tileOf(marker()) + IPoint(1, 0));
    raider.set_E1_BattleLockedClock(2);
    selectArmy(marker());
    ASSERT_TRUE(desk->canvas.modes.begin<ChooseTargetMode>(map().legions()));
    clock.now += 5s;  // without an update of the city
    // Must count on with the clock alone: five seconds have passed, but the raider's own data is
    // as old as before. That is why the result has to be lower than secondsLocked(), which the
    // comparison below requires.
    const int64_t seconds = map().legions().secondsInBattle(raider);
    EXPECT_LT(seconds, secondsLocked(raider));
    // A press on the medal of a busy army gives the remaining time instead of starting an attack.
    ui::Button(map().view().findChild<QQuickItem*>("target")).press();
    EXPECT_EQ(messageText(desk->canvas),
              fill(Loc::General::key_AttackerCooldown(), {FormatTimeFromSeconds(seconds, kInSentence)}));
}

TEST_F(Campaign, aMarchThatEndsForLackOfPointsSaysSo)
{
    const IPoint home = tileOf(marker());
    // As a visitor, the player pays for each march.
    ownSlot().set_SR8_UserID(client.user.userID + 1);
    shownMarker().set_E2_Player(PlayerID::Visitor);
    // Leaves exactly 2.5 points, whatever the player had: of 10 points, for example, 7.5 would be
    // spent.
    client.user.spendCommandPoints(client.user.CommandPoints() - 2.5);
    lookAt(home);
    selectArmy(marker());
    // Goes straight to the mode, as the goal 16 tiles away may lie outside the window, where a tap
    // on the desk would not reach the map.
    desk->canvas.modes.current()->tap(pixelOf(home + IPoint(16, 0)));
    EXPECT_EQ(messageText(desk->canvas), Loc::Refusals::key_NOT_ENOUGH_COMMAND_POINTS());
}

TEST_F(Campaign, aTargetIsNamedLikeItsRing)
{
    Shard& city = shard();
    const EPtr clientsMarker = shownMarker();
    Building hut = getBarbHuts(city).front();
    // Makes the hut a target; the legion is then placed two tiles beside it, within reach.
    hut.set_turnedOn(true);
    moveLegionTo(city, clientsMarker, tileOf(hut) - IPoint(2, 0));
    selectArmy(clientsMarker);
    ASSERT_TRUE(desk->canvas.modes.begin<ChooseTargetMode>(map().legions()));
    QStringList names;
    // Other targets may be near as well, so the names of all medals are joined and searched for
    // the hut's.
    for (const auto* medal : map().view().findChildren<QQuickItem*>("target"))
        names << medal->property("hint").toString();
    EXPECT_THAT(names.join("\n").toStdString(), testing::HasSubstr("Germanic hut"));
}

TEST_F(Campaign, anEnemyOutOfReachTellsToMoveCloser)
{
    const Shard& city = shard();
    // Stays an invalid point unless a hut is found that the range check refuses, which the
    // assertion below relies on. If there are several, the last one is taken; any of them would
    // do.
    IPoint hut;
    for (const Building& building : getBarbHuts(city))
        if (canPlayerAttackLocationWithRangeCheck(city, marker(), tileOf(building)) ==
            ErrorCodes::ERROR_CODE_DO_BATTLE__NOT_CLOSE_TO_TARGET)
            hut = tileOf(building);
    ASSERT_TRUE(hut.isTile());
    // The player can only choose a target if there is one in reach.
    addBarbarians(tileOf(marker()) + IPoint(1, 0));
    selectArmy(marker());
    ASSERT_TRUE(desk->canvas.modes.begin<ChooseTargetMode>(map().legions()));
    lookAt(hut);
    // The tap is outside the attack's range, so the refusal comes as an error and the legion's
    // selection survives.
    desk->canvas.modes.current()->tap(pixelOf(hut));
    EXPECT_THAT(player.errors, testing::ElementsAre(ErrorCodes::ERROR_CODE_DO_BATTLE__NOT_CLOSE_TO_TARGET));
    EXPECT_EQ(map().legions().selectedEntity(), marker().entityID()) << "the legion's ring opens again";
}

/// The buttons are above the legion, also below a hut, and don't move when the map makes room for them.
TEST_F(Campaign, theOrdersOfALegionAreAlwaysAtTheSamePlaces)
{
    Shard& city = shard();
    const EPtr clientsMarker = shownMarker();
    const IPoint home = tileOf(clientsMarker);
    const std::vector<Building> huts = getBarbHuts(city);
    ASSERT_FALSE(huts.empty());
    // Three tiles from the hut's centre in both directions, where the hut rises behind the legion
    // and could get in the way of the buttons.
    const IPoint belowHut = centreOf(huts.back()) + IPoint(3, 3);
    QList<QPointF> places;  // relative to the legion
    for (const IPoint tile : {home, belowHut}) {
        moveLegionTo(city, clientsMarker, tile);
        map().view().moveCamera().jumpTo({worldOf(tile) - QPointF(0, 500), 1});  // above the screen's top
        selectArmy(clientsMarker);
        const ui::Item ring = ringOfArmy();
        const QPointF middle = ring.value("center").toPointF();
        QList<QPointF> placesNow;
        for (const QQuickItem* button : ui::Group(ring, "buttons").entries()) {
            // Taking off the ring's centre, which marks the legion, makes the places comparable
            // between rounds that look at different parts of the map. The next line then demands
            // that the middle of each button is above the legion: its y must be negative.
            placesNow << ring.get()->position() + button->position() - middle;
            EXPECT_LT(placesNow.last().y() + button->height() / 2, 0);
        }
        // The first round sets the standard, so its own comparison can't fail; the second round is
        // the one that is tested.
        if (places.isEmpty()) places = placesNow;
        EXPECT_EQ(placesNow, places);
        // Ends the glide that makes room for the buttons, and a frame of no duration lets the map
        // place its items for the final camera. The ring must have been at its final place from
        // the beginning, with less than a pixel of difference.
        map().view().skipGlide();
        Q_EMIT map().view().frame(/*seconds=*/0);
        EXPECT_LT((ring.value("center").toPointF() - middle).manhattanLength(), 1);
        map().legions().RemoveCharacterControls();
    }
}

TEST_F(Campaign, emptyPlacesForCohortsAreCounted)
{
    Legion& legion = citizen().legions.front();
    // One more than the last cohort's ID, so that the new entry differs from it. The entry gets no
    // troops, which is what makes it an empty place.
    const int64_t setupID = legion.formations->back().setupID + 1;
    legion.formations->push_back({.setupID = setupID, .legionID = legion.legionID});
    client.user.legions.setLegions(citizen().legions);
    selectArmy(marker());
    EXPECT_EQ(ui::Item(ringOfArmy(), "buttons/IcnBarracks").value("bubble").toString(), "1");

    const Shard& city = shard();
    // The same count must appear in two places: in the bubble over the button that leads to the
    // barracks, and in the list of the building's troubles.
    const std::string line = fill(Loc::Battles::key_EmptyPlacesForCohorts(), {"1"});
    const auto barracks = findBarracks(city, marker().E2_Player(), legion.legionID);
    ASSERT_TRUE(barracks);
    EXPECT_THAT(troublesOf(*barracks, {}, city, client.user), testing::Contains(line));
}

/// Only the owner of the land may attack its huts. The message tells where legions of friends can fight together.
TEST_F(Campaign, aHutOfOthersCannotBeAttacked)
{
    Shard& city = shard();
    const EPtr clientsMarker = shownMarker();
    // Moves the legion from one inactive hut on others' land to the next, until it reaches nothing but inactive huts.
    for (const Building& hut : getBarbHuts(city)) {
        // Checked before each move, so the legion stays at the first place that fits, which may be
        // where it already stands.
        if (hasOnlyInactiveHutsInReach(city, clientsMarker, tileOf(clientsMarker))) break;
        if (hut.turnedOn() || city.getOwnerDataXY(tileOf(hut)) == clientsMarker.E2_Player()) continue;
        moveLegionTo(city, clientsMarker, tileOf(hut) - IPoint(2, 0));
    }
    // Needed after the loop too: the last move isn't checked inside it, and the huts may run out
    // without any place that fits.
    ASSERT_TRUE(hasOnlyInactiveHutsInReach(city, clientsMarker, tileOf(clientsMarker)));
    selectArmy(clientsMarker);
    ui::Button(ringOfArmy(), "buttons/IcnMilitary").press();
    EXPECT_EQ(messageText(desk->canvas), Loc::Error::key_HutOfOthers());
}

TEST_F(Campaign, aMarchToAHutOfOthersSaysWhoMayAttackIt)
{
    const Shard& city = shard();
    const EPtr clientsMarker = shownMarker();
    std::vector<IPoint> huts;
    // Keeps the inactive huts around which there is nothing that could be attacked. With an active
    // hut nearby, the march would make sense and the message would not be due.
    for (const Building& hut : getBarbHuts(city))
        if (!hut.turnedOn() && hasOnlyInactiveHutsInReach(city, clientsMarker, tileOf(hut)))
            huts.push_back(tileOf(hut));
    ASSERT_FALSE(huts.empty());
    // Compares the huts by their distance from the legion. If the list has a single hut, it is
    // both the nearest and the farthest, and the loop simply runs twice with it.
    const auto [nearest, farthest] =
        std::ranges::minmax(huts, {}, [&](IPoint hut) { return IPoint::Distance(hut, tileOf(clientsMarker)); });
    for (const IPoint hut : {nearest, farthest}) {  // the second hut is out of reach of a single march
        selectArmy(clientsMarker);
        ASSERT_TRUE(desk->canvas.modes.as<SendLegionMode>());
        lookAt(hut);
        desk->canvas.modes.current()->tap(pixelOf(hut));
        EXPECT_EQ(messageText(desk->canvas), Loc::Error::key_HutOfOthers());
        EXPECT_TRUE(desk->canvas.modes.as<SendLegionMode>()) << "the legion may march there nevertheless";
        map().legions().RemoveCharacterControls();
        // Removes the message, so that the next round can't find the old one and mistake it for
        // its own.
        desk->canvas.find<ui::BehaviourTooltipFloat>()->DestroyPanel();
    }
}

TEST_F(Campaign, aTapOnAHutsRoofLeadsToWhereItCanBeAttacked)
{
    Shard& city = shard();
    const EPtr clientsMarker = shownMarker();
    const IPoint home = tileOf(clientsMarker);
    const std::vector<Building> huts = getBarbHuts(city);
    ASSERT_FALSE(huts.empty());
    const auto distance = [&](const Building& building) { return IPoint::Distance(tileOf(building), home); };
    // Taking the minimum of an empty list is undefined, hence the assertion before it.
    Building hut = std::ranges::min(huts, {}, distance);
    hut.set_turnedOn(true);
    lookAt(tileOf(hut));
    // hits() lists what is drawn at a pixel, beginning with the foremost. The pixel belongs to the
    // hut only if the hut comes first.
    const auto isHutAt = [&](QPointF pixel) {
        const std::vector<IPoint> hits = map().view().hits(pixel);
        return !hits.empty() && city.tile(hits.front()).building() == hut.buildingID;
    };
    // Starts at the hut's centre and climbs by two pixels as long as the next step still hits the
    // hut. It ends on the highest such pixel, at the edge of the roof.
    QPointF roof = pixelOf(centreOf(hut));
    while (isHutAt(roof - QPointF(0, 2))) roof -= QPointF(0, 2);
    const IPoint behind = map().view().tileAt(roof);
    // The roof covers ground behind the hut, and tileAt() gives that ground. If it were the hut's
    // own tile, a tap there would lead to the hut anyway and the test would show nothing.
    ASSERT_NE(city.tile(behind).building(), hut.buildingID);

    // Begins a new selection for each tap, so that no goal is left from the one before. The camera
    // returns to the same place as above, which keeps the pixels valid that were computed earlier.
    const auto goalOf = [&](QPointF pixel) {
        map().legions().RemoveCharacterControls();
        selectArmy(clientsMarker);
        lookAt(tileOf(hut));
        desk->canvas.modes.current()->tap(pixel);
        return map().legions().ghost().GetMapPosition();
    };
    const IPoint goal = goalOf(roof);
    EXPECT_EQ(goal, goalOf(pixelOf(centreOf(hut))));
    EXPECT_NE(goal, home);
    // Places the legion at the goal and asks the rules themselves whether the hut can be attacked
    // from there, instead of expecting a certain tile.
    moveLegionTo(city, clientsMarker, goal);
    EXPECT_THAT(getAttackableItems(city, clientsMarker, /*ignoreDeadLegion=*/true, /*attackCityMode=*/false)
                    .attackableBuildings,
                testing::Contains(testing::Field(&Building::buildingID, hut.buildingID)));
}

TEST_F(Campaign, barracksFillTheGapsAndPutCohortsInOrder)
{
    Legion& legion = citizen().legions.front();
    // The exchange of places below needs a second cohort.
    ASSERT_GE(legion.formations->size(), 2u);
    legion.formations->front().currentOccupancy = 1;
    const TroopTypes firstType = legion.formations->front().troopType;
    const double coins = citizen().coinBase;
    client.user.legions.setLegions(citizen().legions);
    const ui::Item barracks = openBarracks();
    ui::Button(barracks, "btnResupply").press();
    player.update();
    EXPECT_EQ(legion.formations->front().currentOccupancy, kFullCohort);
    EXPECT_LT(citizen().coinBase, coins);
    // The resupply is paid on the server, and the client must arrive at the same balance.
    EXPECT_EQ(client.user.coinBase, citizen().coinBase);

    const ui::Group cards(barracks, "cohorts");
    // The first card is the captain's; the cohorts follow.
    const ui::Item card(cards.entries()[1]);
    // Cards are counted with the captain's as 0, so 1 is the first cohort and 2 the second.
    // Setting the target and calling swapped() stands for dropping a card there; afterwards the
    // first cohort's troops are found at index 1 of the formations.
    card.set("swapTarget", 2);  // the second cohort's card
    card.call("swapped");
    player.update();
    EXPECT_EQ((*citizen().legions.front().formations)[1].troopType, firstType);
    EXPECT_THAT(player.errors, testing::IsEmpty());
}

/// Troops that the player can't make can't be bought back.
TEST_F(Campaign, theBarracksWarnOnlyBeforeAnExchangeThatThePlayerCanPay)
{
    const ui::Item barracks = openBarracks();
    const TroopTypes offered = allBuyableTroopTypes.back();
    // The only research is that of the offered troops. The present ones can't be made any more, so
    // giving them up is final and deserves a warning.
    client.user.researches = {{.researchItem = GetResearchFromTroopType(offered), .level = 1}};
    for (const double coins : {0., 1e6}) {
        client.user.coinBase = coins;
        ui::Button(ui::Group(barracks, "cohorts").entries()[1]).press();  // the first card is the captain's
        ui::Button(ui::Group(barracks, "pnlTroopSelectScroll/offers").entries().last()).press();
        // takeQuestion() gives an empty text if nothing was asked. With 0 coins the exchange is
        // impossible and no question may come; with a million the player can pay and must be
        // warned.
        EXPECT_EQ(takeQuestion(desk->canvas).empty(), coins < 1);
    }
}

/// Whichever question is answered first shows that the server has ended an attack.
TEST_F(Campaign, theEndOfAnAttackIsAnnounced)
{
    std::string heading;
    // Catches the title instead of opening a window.
    client.showMessage = [&](const std::string& title, const std::string&, const ui::Action&) { heading = title; };
    const std::function<void()> questions[] = {
        [this] { client.user.legions.forceLegionRefillRefresh(); },
        [this] { desk->canvas.open<SubPnlBarracks>(kNoBuilding, legion().legionID); },
        [this] { client.shards.changeActiveShard(world.firstShardID()); }};
    for (const auto& ask : questions) {
        std::vector<Legion> attackers = citizen().legions;
        // Only the client's copy gets a target. The server's legion has none, so its next answer
        // tells the client that the attack is over.
        attackers.front().cityPlayerTarget = 2;
        client.user.legions.setLegions(attackers);
        // Otherwise the title from the round before would satisfy the check.
        heading.clear();
        clock.now += 61s;  // the barracks ask once a minute
        ask();
        player.update();
        EXPECT_EQ(heading, Loc::EmpireMap::key_AttackEndedTitle()) << &ask - questions;
    }
}

/// The connection was lost when the battle began, so the player hasn't seen it.
TEST_F(Campaign, theEndOfAnAttackByAnUnfoughtBattleIsExplained)
{
    std::string message;
    client.showMessage = [&](const std::string&, const std::string& text, const ui::Action&) { message = text; };
    std::vector<Legion> attackers = citizen().legions;
    attackers.front().cityPlayerTarget = 2;
    // The client expects a battle for another 30 seconds. The clock then moves on by 40, so the
    // battle's time has run out when the server is asked, and its legion knows of no attack.
    attackers.front().battleLockTimeout = client.serverClock.getCurrentSystemTime() + 30s;
    client.user.legions.setLegions(attackers);
    clock.now += 40s;
    client.user.legions.forceLegionRefillRefresh();
    player.update();
    EXPECT_THAT(message, testing::StartsWith(Loc::Reports::key_BattleBrokenOffEarly()));
}

TEST_F(Campaign, barracksFillTheGapsAsSoonAsThereAreCoins)
{
    Legion& legion = citizen().legions.front();
    legion.formations->front().currentOccupancy = 1;
    client.user.legions.setLegions(citizen().legions);
    // Empties the purse in the client only and keeps the amount. The panel thus opens when a
    // resupply can't be paid.
    const double coins = std::exchange(client.user.coinBase, 0);
    const ui::Item barracks = openBarracks();
    client.user.coinBase = coins;
    // The panel is already open, so it has to learn from this announcement that its button can be
    // used now.
    desk->announce(Topic::Balances);
    ui::Button(barracks, "btnResupply").press();
    player.update();
    EXPECT_EQ(legion.formations->front().currentOccupancy, kFullCohort);
}

TEST_F(Campaign, newTroopsReplaceTheCohortThatWasChosen)
{
    const Legion& legion = citizen().legions.front();
    // The ID stays with the cohort when it changes places, so it shows at the end which cohort got
    // the new troops.
    const int64_t chosen = (*legion.formations)[1].setupID;
    // The first offer is for Rabble, as the last check shows. A cohort that already had them would
    // leave nothing to exchange.
    ASSERT_NE((*legion.formations)[1].troopType, TroopTypes::Rabble);
    const ui::Item barracks = openBarracks();
    // The first card is the captain's, so the second cohort has the third one.
    const ui::Button card(ui::Group(barracks, "cohorts").entries()[2]);
    // Chooses the second cohort, which then moves to the first place. An offer that went by the
    // place instead of the cohort would now replace the wrong troops.
    card.press();
    card.set("swapTarget", 1);  // the first cohort's card
    card.call("swapped");
    player.update();  // the cohort has moved to another place meanwhile
    ui::Button(ui::Group(barracks, "pnlTroopSelectScroll/offers").entries().front()).press();
    pressAnswer(desk->canvas);  // the question comes because these troops can't be bought back
    player.update();
    EXPECT_EQ(legion.formations->front().setupID, chosen);
    EXPECT_EQ(legion.formations->front().troopType, TroopTypes::Rabble);
}

TEST_F(Campaign, thePricesOfTroopsFollowTheLegionsLosses)
{
    Legion& legion = citizen().legions.front();
    const ui::Item barracks = openBarracks();
    ui::Button(ui::Group(barracks, "cohorts").entries()[1]).press();
    // The item is kept over the update, so the open offer itself must change its price and not
    // merely one that is opened later.
    const ui::Item offer(ui::Group(barracks, "pnlTroopSelectScroll/offers").entries().front());
    const QVariant formerPrice = offer.value("footText");
    legion.formations->front().currentOccupancy = 1;  // another player has attacked the legion meanwhile
    client.user.legions.setLegions(citizen().legions);
    player.update();
    EXPECT_NE(offer.value("footText"), formerPrice);
}

TEST(Barracks, countWhatTroopsCost)
{
    const std::vector<ResearchItem> researches{{.researchItem = Researches::Troop_Rabble, .level = 1},
                                               {.researchItem = Researches::Troop_LightInfantry, .level = 1}};
    const auto offer = [&](TroopTypes present, int count, TroopTypes wanted) {
        const Cohort_FormationSetup cohort{.troopType = present, .currentOccupancy = count};
        return troopOffer(cohort, wanted, researches, /*rank=*/1);
    };
    using enum TroopTypes;
    // A type that matches no troops. Together with a count of 0 it describes an empty place, so
    // the two offers below give the full prices.
    constexpr TroopTypes kNoTroops{-1};
    EXPECT_EQ(offer(Rabble, kFullCohort, Rabble).action, TroopOffer::None);
    const int rabble = offer(kNoTroops, 0, Rabble).cost;
    const int infantry = offer(kNoTroops, 0, LightInfantry).cost;
    EXPECT_GT(infantry, rabble);
    // The present troops are set off against the new ones. If Rabble cost 10 and LightInfantry 30,
    // this exchange would cost 20, and the reverse one would cost -20.
    EXPECT_EQ(offer(Rabble, kFullCohort, LightInfantry).cost, infantry - rabble);
    EXPECT_EQ(offer(LightInfantry, kFullCohort, Rabble).cost, rabble - infantry);  // the difference is paid back
    // The offers are made for rank 1, so a higher number means that the player has to rise first.
    EXPECT_GT(offer(Rabble, kFullCohort, PraetorianGuard).rankNeeded, 1);
}

}
