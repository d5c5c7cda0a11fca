#include "client/tests/LocalGame.h"
#include "client/tests/SharedEmpire.h"
#include "client/world/Game.h"
#include "loc/Markup.h"
#include "loc/texts/Battles.h"
#include "loc/texts/SuburbPanel.h"
#include "model/city/BuildingPlacement.h"
#include "model/shard/Tiles.h"
#include "screens/city/BuildingTroubles.h"
#include "screens/city/CityLabels.h"
#include "screens/city/CityLegions.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/modes/MoveBuildingMode.h"
#include "screens/city/modes/PlaceBuildingMode.h"
#include "screens/hud/PnlShardMap.h"
#include "screens/tests/PlayerAtDesk.h"
#include "ui/Dialogs.h"
#include "ui/GoToLegion.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/tests/Messages.h"
#include "ui/ways/City.h"
#include "ui/ways/Login.h"
#include "ui/ways/Scenes.h"
#include "world/tests/CityAttack.h"
#include "world/tests/Empire.h"
#include "world/war/Legions.h"

#include <QTest>

#include <gmock/gmock.h>

#include <optional>

using Visit = PlayerAtDesk;

namespace {

/// Places a well on the map of a city, collects its water, and leaves the city.
TEST_F(Visit, aBuildingIsPlacedOnTheMap)
{
    collectErrors(client, player.errors);
    openCity();
    ASSERT_TRUE(client.scenes.IsInShardScene());
    CityMap& map = *CityMap::of(desk->canvas);
    EXPECT_EQ(map.view().size(), QSizeF(1920, 1080));

    PlacementMode* placement = desk->canvas.modes.begin<PlaceBuildingMode>(map, buildingTypes::Well);
    PlacementBuildingSprite& ghost = map.ghost();
    ASSERT_TRUE(ghost.isActive());
    ASSERT_TRUE(ghost.IsPlaceable());  // the mode begins at a free place
    const IPoint tile = ghost.GetMapPosition();
    const IPoint pictureTile(tile.x, tile.y + 1);  // of the well's four tiles the one that has its picture and bubble

    // Escape closes the question, but doesn't end the mode.
    desk->canvas.to<ui::ways::City>().OpenBuildingRadialUI();
    ui::CreateQuestionPanel(desk->canvas, {.heading = "Barbarians", .message = "Build here?", .answers = {{"Yes"}}});
    desk->press(Qt::Key_Escape);
    EXPECT_FALSE(desk->canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone());
    EXPECT_TRUE(ghost.isActive());

    EXPECT_TRUE(placement->confirm({}));
    player.update();
    EXPECT_THAT(player.errors, testing::IsEmpty());
    EXPECT_FALSE(desk->canvas.modes.current());
    EXPECT_FALSE(ghost.isActive());
    // Shown at once, without waiting for the next update
    EXPECT_EQ(map.view().tile(pictureTile).mapGraphicCollectionData.spriteName, "well_2x2_");

    client.scenes.UpdateFunction();
    EXPECT_THAT(map.view().buildingSites(), testing::ElementsAre(pictureTile));
    clock.now += 1h;  // long enough to finish the construction
    client.scenes.UpdateFunction();
    EXPECT_THAT(map.view().buildingSites(), testing::IsEmpty());

    // When the well is full, a tap on its bubble brings the water to the forum.
    tick(400 * World::kCycle);
    const auto water = [&] { return client.shards.citizen(client.user.userID)->getCommodity(Commodities::Water); };
    const auto troubles = [&] {
        return troublesOf(*buildingOn(shard(), tile), map.view().tile(pictureTile), shard(), client.user);
    };
    const auto isFull = testing::Contains(testing::HasSubstr(Loc::SuburbPanel::key_FullUntilCollected()));
    EXPECT_THAT(troubles(), isFull);
    const double waterBefore = water();
    map.view().moveCamera().jumpTo({worldOf(tile), 1});
    desk->tap(map.view().bubblePixel(pictureTile));
    player.update();
    EXPECT_GT(water(), waterBefore);
    EXPECT_THAT(troubles(), testing::Not(isFull));
    // The advice is for the owner.
    for (const bool isOwn : {true, false}) {
        TileSpriteData idle;
        idle.overlayStatus = BuildingOverlayType::Worker;
        idle.isCurrentPlayersBuilding = isOwn;
        EXPECT_EQ(troublesOf(*buildingOn(shard(), tile), idle, shard(), client.user).empty(), !isOwn);
    }

    // A house that needs a larger plot for its upgrade is shown as it will look.
    Building building = *buildingOn(shard(), tile);
    building.set_Type(buildingTypes::House_Hovel_22);
    TileSpriteData own;
    own.isCurrentPlayersBuilding = true;
    EXPECT_FALSE(troublesOf(building, own, shard(), client.user).empty()) << "the house has no services";
    desk->canvas.modes.begin<MoveBuildingMode>(map, building.buildingID, MoveBuildingMode::Purpose::Upgrade);
    EXPECT_EQ(ghost.buildingType(), buildingTypes::House_Insula_1);
    EXPECT_TRUE(ghost.hasBeenMoved()) << "it is lifted at once, since it can't stay on its plot";
    desk->canvas.modes.end();

    client.scenes.OpenLoginScene(/*force=*/true);
    EXPECT_FALSE(map.view().isVisible());
}

/// A ranking can lead to the forum of another player in the same city.
TEST_F(Visit, aFriendsSuburbComesIntoSight)
{
    LocalPlayer bruno(world, clock, "Bruno");
    tick();
    openCity();
    const engine::MapCamera& camera = CityMap::of(desk->canvas)->view().camera();
    EXPECT_EQ(camera.pose().target, camera.wanted().target) << "the camera doesn't move after entering";
    ui::CreateInformationPanel(desk->canvas, "Ranking", "Bruno is the first.");
    const int64_t brunoID = bruno.client.user.userID;
    desk->canvas.to<ui::ways::Scenes>().ShowForum(world.firstShardID(), brunoID);
    EXPECT_FALSE(desk->canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone());
    const IPoint forum = shard().findForumXYForUserID(brunoID);
    ASSERT_GT(forum.x, 0);
    CityMap& map = *CityMap::of(desk->canvas);
    EXPECT_EQ(map.view().camera().wanted().target, worldOf(forum));

    // A tap on the name has the same effect as one on the forum.
    const int forumID = shard().tile(forum).building();
    double zoom = 1;
    const auto findName = [&]() -> std::optional<QPointF> {
        map.view().moveCamera().jumpTo({worldOf(forum), zoom});
        for (double y = 0; y < 1080; y += 20)
            for (double x = 0; x < 1920; x += 20)
                if (map.labels().forumNamedAt({x, y}) == forumID) return map.view().mapToScene(QPointF(x, y));
        return {};
    };
    ASSERT_TRUE(waitFor([&] { return findName().has_value(); })) << "the name appears some frames later";
    desk->tap(*findName());
    auto* ring = desk->canvas.find<PnlBuildingRadialUI>();
    ASSERT_TRUE(ring);
    EXPECT_EQ(ring->selectedBuilding(), forumID);
    ring->DestroyPanel();

    // The name makes room for the time that a building site next to it still takes.
    zoom = 0.25;
    ASSERT_TRUE(waitFor([&] { return findName().has_value(); }));
    for (Building building : world.firstCity().getUserBuildings(brunoID))
        building.set_B5_CompletionTime(world.firstCity().gameTick() + 5h / 1ms);
    tick();
    EXPECT_TRUE(waitFor([&] {
        clock.now += 1s;
        client.scenes.UpdateFunction();
        return !findName();
    }));
}

using Journey = SharedEmpire;

TEST_F(Journey, findForumLeadsHomeFromAnotherCity)
{
    const int64_t otherCity = listCities(world, kInnerEmpire).back();
    Client& client = anna.client;
    FullDesk desk(&client);
    client.scenes.OpenShardScene(otherCity);
    tick(20s);  // until the city has been loaded
    ASSERT_EQ(client.shards.playingShard()->ShardID, otherCity);
    ui::Button(&desk.canvas.find<PnlShardMap>()->fader(), "btnLocate").press();
    tick(20s);
    EXPECT_EQ(client.game.PlayingShardID, world.firstShardID());
}

TEST_F(Journey, aCityThatTakesLongToLoadCanBeLeft)
{
    Client& client = anna.client;
    FullDesk desk(&client);
    auto& cover = desk.canvas.openOnce<ui::BehaviourLoadingScreen>();
    cover.Show(true, {}, /*instant=*/true);
    anna.http.isSlow = true;
    client.scenes.OpenShardScene(listCities(world, kInnerEmpire).back());
    ui::Item(&cover.fader()).call("takesLong");
    const ui::Button back(&cover.fader(), "btnBack");
    ASSERT_TRUE(back.isShown());
    back.press();
    EXPECT_TRUE(client.scenes.IsInEmpireScene());
}

/// Barbarians return to a town's hut, but not while the town's circle is silent.
TEST_F(Journey, aFallenHutInATownIsNewsWhileItsCircleIsAwake)
{
    const int64_t town = listPlaces(world, ShardIdentifier::isResourceShard).front();
    Shard& land = world.visit(town)->shard;
    FullDesk desk(&anna.client);
    anna.client.scenes.OpenShardScene(town);
    tick(20s);  // until the town has been loaded
    const auto newsOfFallenHut = [&] {
        desk.canvas.openOnce<ui::BehaviourTooltipFloat>().DeactivateToolTip();  // hides the last message
        removeBuilding(land, getBarbHuts(land).front(), Remains::Grass);
        tick(20s);
        return isMessageShown(desk.canvas) ? messageText(desk.canvas) : "";
    };
    EXPECT_EQ(newsOfFallenHut(), Loc::Battles::key_TownHutFell());
    for (Building circle : getStoneCircles(land)) circle.set_B1_StoneCircleInactive(true);
    EXPECT_EQ(newsOfFallenHut(), "");
}

TEST_F(Journey, theForumOfAnAttackedPlayerCallsForTheLegion)
{
    const int64_t otherCity = findForeignCity(world);
    Shard& city = world.visit(otherCity)->shard;
    const Building forum = *city.getUserForum(city.getResidents().front().SR8_UserID());
    Client& client = anna.client;
    Citizen& attacker = anna.citizen();
    Legion& legion = attacker.legions.front();
    const IPoint gate = getCityEntryExitLocation(forum, /*archLocation=*/false);
    ASSERT_TRUE(leadIn(attacker, legion, city, gate, PlayerID::Visitor));
    beginAttackOn(forum, city, attacker, world);

    FullDesk desk(&client);
    collectErrors(client, anna.errors);
    client.user.legions.setLegions(attacker.legions);
    EXPECT_TRUE(ui::GoToLegion(desk.canvas, legion.legionID));
    tick(20s);  // until the city has been loaded
    CityMap& map = *CityMap::of(desk.canvas);
    EXPECT_EQ(map.legions().selectedEntity(), legion.currentShardEntityID);
    EXPECT_EQ(map.view().camera().pose(), map.view().camera().wanted()) << "the camera doesn't move after entering";
    map.legions().RemoveCharacterControls();
    const auto tapForum = [&] {
        map.view().moveCamera().jumpTo({worldOf(tileOf(forum)), 1});
        desk.tap(map.view().camera().toScreen(middleOfGround(tileOf(forum))));
    };
    tapForum();
    EXPECT_THAT(anna.errors, testing::ElementsAre(ErrorCodes::ERROR_CODE_DO_BATTLE__NOT_CLOSE_TO_TARGET));

    // On the attacker's turn a label marks the forum. It makes room for the price of sending the legion there.
    ShardResources suburb = *city.getShardResourcePtr(forum.buildingID);
    const std::string goal = fill(Loc::Battles::key_BeatTheForum(), {escaped(suburb.SR80_Username())});
    const auto isForumMarked = [&] {
        map.legions().update();
        return std::ranges::any_of(map.view().findChildren<QQuickItem*>(), [&](const QQuickItem* item) {
            return item->isVisible() && item->property("markup").toString().contains(goal.c_str());
        });
    };
    map.legions().OpenLegionMarkerSelectOptions(legion.currentShardEntityID);
    EXPECT_TRUE(isForumMarked());
    map.legions().ghost().SetMapPosition(tileOf(forum) - IPoint(3, 3));
    EXPECT_FALSE(isForumMarked());
    map.legions().RemoveCharacterControls();
    suburb.set_SR5_Under_Attack_Attackable_Timeout(0);

    // Once the time to attack is over, moving closer doesn't help.
    tick(20s);
    tapForum();
    EXPECT_EQ(messageText(desk.canvas), Loc::Battles::key_CityStrikesBack());

    ASSERT_TRUE(moveWithinReach(city, legion, tileOf(forum)));
    tick(20s);
    tapForum();
    EXPECT_EQ(map.legions().selectedEntity(), legion.currentShardEntityID);
}

TEST_F(Visit, theViewReturnsWhenTheRingOfABuildingCloses)
{
    tick();
    openCity();
    const Shard& city = shard();
    const Building forum = *city.getUserForum(client.user.userID);
    CityMapView& view = CityMap::of(desk->canvas)->view();
    view.moveCamera().jumpTo({worldOf(tileOf(forum)) - QPointF(0, 480), 1});  // the forum is at the upper edge
    const engine::Pose poseBefore = view.camera().wanted();
    auto& ring = desk->canvas.openOnce<PnlBuildingRadialUI>();
    ring.SetSelectedBuilding(forum.buildingID);
    EXPECT_NE(view.camera().wanted(), poseBefore);
    ring.TryToDestroy();
    EXPECT_EQ(view.camera().wanted(), poseBefore);
}

}
