/*
 * Checks the city map view against a small made-up city: finding tiles and bubbles under a point,
 * camera moves, redraws, walkers, tints and a dragged building. Each test gets a fresh shard with
 * one settled suburb, while the window and its view are shared and only cleared in between. A
 * typical test changes the shard, hands it to the view, centres the camera on the forum and then
 * asks the view what lies at a pixel. Time passes only where a test advances it by hand, so
 * nothing waits for a real clock.
 */
#include "base/Find.h"
#include "client/city/BuildingOverlays.h"
#include "model/city/BuildingPlacement.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/PlaceOfType.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "world/maker/CityMaker.h"
#include "world/maker/Land.h"

#include <QQuickWindow>

#include <gmock/gmock.h>

#include <set>

namespace {

// The same tick goes into each showCity and showChange, so a difference between two pictures comes
// from the city's data and not from the passing of time.
constexpr int64_t kGameTick = 1'000'000;

// SetUpTestSuite runs before the first fixture is constructed, so the member that refers to the
// view can already reach into the window.
struct CityMapViewTest : testing::Test {
    CityMapViewTest()
    {
        // The order matters: settle() yields the suburb whose forum is looked up below, and the
        // player can be found by the user ID only once that user has settled. The view is cleared
        // because it still shows the city of the test before.
        makeCity(shard);
        constexpr int64_t kUserID = 1006;
        suburb = *settle(shard, /*plot=*/6, {.userID = kUserID, .name = "Marcus", .rank = 14});
        viewer.player = shard.findPlayer(kUserID);
        view.clear();
        forum = *shard.getBuildingPtr(suburb.forumID);
    }
    void centreOnForum()
    {
        // The glide is skipped so that the camera's current pose equals the wanted one. Otherwise
        // pixels worked out from the pose would belong to a point on the way to the forum.
        view.CenterCameraToBuilding(forum);
        view.skipGlide();
    }
    /// Returns the middle of a tile on the screen.
    QPointF pixelOf(IPoint tile) const { return view.camera().toScreen(middleOfGround(tile)); }
    /// Shows the city with taxes to be collected at the forum.
    void showTaxes(int taxes)
    {
        // The change has to reach the shard through this Building, since showCity gets only the
        // shard and not the forum.
        forum.set_B4_Stored_Forum_Tax(taxes);
        view.showCity(shard, viewer, kGameTick);
    }

    Shard shard{placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND, /*position=*/{250, 100})};
    Suburb suburb;
    CityViewer viewer;
    Building forum{*shard.getBuildingPtr(1)};  // the constructor sets the right one

    // All tests share one view, as a view loads every sprite of the game.
    static void SetUpTestSuite()
    {
        window = std::make_unique<QQuickWindow>();
        (new CityMapView(window->contentItem()))->setSize({1920, 1080});
    }
    static void TearDownTestSuite() { window.reset(); }
    static inline std::unique_ptr<QQuickWindow> window;
    // No pointer to the view is kept, so it is found as the first child of the content item. An
    // item added to the window before it would break this cast.
    CityMapView& view = static_cast<CityMapView&>(*window->contentItem()->childItems().first());
};

// The offsets lie just inside the four corners of a tile's diamond, measured from its lowest
// corner, with y growing upwards. So (0, 31) is near the top, and (30, 16) and (-30, 16) are near
// the right and left ends at half height. One unit below the lowest corner is already outside.
TEST_F(CityMapViewTest, tileOfFindsTheTileAtAPoint)
{
    for (const IPoint tile : {IPoint(0, 0), IPoint(161, 0), IPoint(40, 60), IPoint(0, 161)}) {
        const QPointF bottom = worldOf(tile);
        for (const QPointF inside : {QPointF(0, 1), QPointF(0, 31), QPointF(30, 16), QPointF(-30, 16)})
            EXPECT_EQ(tileOf(bottom + inside), tile);
        EXPECT_NE(tileOf(bottom - QPointF(0, 1)), tile);
    }
}

TEST_F(CityMapViewTest, aWindowThatWasSmallForAMomentShowsTheSameArea)
{
    view.showCity(shard, viewer, kGameTick);
    centreOnForum();
    const engine::Pose before = view.camera().wanted();
    // The last size is the one that the view had before, so zoom and target must come back to
    // within a small rounding error.
    for (const QSizeF size : {QSizeF(1024, 768), QSizeF(1920, 1080)}) view.setSize(size);
    EXPECT_NEAR(view.camera().pose().zoom, before.zoom, 0.001);
    EXPECT_LT((view.camera().pose().target - before.target).manhattanLength(), 1);
}

TEST_F(CityMapViewTest, undoKeepAboveRestoresTheViewUnlessThePlayerHasMovedIt)
{
    view.showCity(shard, viewer, kGameTick);
    centreOnForum();
    // The checks below compare wanted(), the pose that the camera is heading for, because no glide
    // is skipped after lift().
    const engine::Pose before = view.camera().pose();
    const auto lift = [this] { view.keepAbove(worldOf(tileOf(forum)), 0.2); };
    lift();
    EXPECT_NE(view.camera().wanted(), before);
    view.undoKeepAbove();
    EXPECT_EQ(view.camera().wanted(), before);

    lift();
    // Stands for a move by the player after the lift. Undoing the lift now would tear the camera
    // away from the chosen place, so the pose must stay.
    view.CenterCameraToMapXY({50, 50});
    const engine::Pose chosenPose = view.camera().wanted();
    view.undoKeepAbove();
    EXPECT_EQ(view.camera().wanted(), chosenPose);
}

TEST_F(CityMapViewTest, aTapFindsTheBuildingAndItsTaxes)
{
    showTaxes(5000);
    centreOnForum();
    EXPECT_THAT(view.hits(pixelOf(centreOf(forum))), testing::Contains(anchorOf(forum)));
    // Pixels count downwards, so subtracting 66 goes up from the middle of the forum to where its
    // bubble floats.
    const QPointF aboveForum = pixelOf(centreOf(forum)) - QPointF(0, 66);
    EXPECT_EQ(view.bubbleAt(aboveForum), anchorOf(forum));
    EXPECT_EQ(view.bubbleAt(/*pixel=*/{5, 5}), IPoint::minusOne());  // in the corner of the view

    const QPointF bubble = view.bubblePixel(anchorOf(forum));
    // The radius is in units of the map, and the zoom turns it into pixels. Points one pixel
    // inside and one pixel outside this edge show that the whole disc can be tapped and nothing
    // beyond it.
    const double edge = view.bubbles().radius() * view.camera().pose().zoom;
    EXPECT_EQ(view.bubbleAt(bubble + QPointF(edge - 1, 0)), anchorOf(forum));
    EXPECT_EQ(view.bubbleAt(bubble + QPointF(edge + 1, 0)), IPoint::minusOne());
}

// A collected bubble goes through two stages: while the goods fly it is hidden but still counts as
// just vanished, and afterwards it is merely hidden until the answer arrives. Each of showNext,
// showAgain and showAllAgain ends the hiding.
TEST_F(CityMapViewTest, newGoodsStayHiddenWhileTheCollectedOnesFly)
{
    showTaxes(5000);
    centreOnForum();
    const QPointF bubble = view.bubblePixel(anchorOf(forum));
    view.bubbles().hideCollected(anchorOf(forum));
    // The forum has new taxes, which alone would bring up a bubble. It must not appear in the
    // place that the collected goods have just left.
    showTaxes(2000);
    EXPECT_EQ(view.bubbleAt(bubble), IPoint::minusOne());
    EXPECT_TRUE(view.hasBubbleJustVanished(bubble));
    view.bubbles().advance(/*seconds=*/3.1, {});  // the flight takes three
    EXPECT_FALSE(view.hasBubbleJustVanished(bubble));
    EXPECT_EQ(view.bubbleAt(bubble), IPoint::minusOne()) << "though the server hasn't answered";
    view.bubbles().showNext(anchorOf(forum));
    EXPECT_EQ(view.bubbleAt(bubble), anchorOf(forum));

    view.bubbles().hideCollected(anchorOf(forum));
    view.bubbles().showAgain(anchorOf(forum));  // the server has refused
    EXPECT_EQ(view.bubbleAt(bubble), anchorOf(forum));

    view.bubbles().hideCollected(anchorOf(forum));
    view.bubbles().showAllAgain();  // the session has ended before the answer
    EXPECT_EQ(view.bubbleAt(bubble), anchorOf(forum));
}

/// All houses are collected at once. A tap on a bubble that vanished with another one must not hit what lies behind.
TEST_F(CityMapViewTest, aBubbleThatVanishedByItselfCatchesTapsForThreeSeconds)
{
    showTaxes(2000);
    centreOnForum();
    const QPointF bubble = view.bubblePixel(anchorOf(forum));
    // Without hideCollected, the bubble goes only because there is nothing left to collect.
    showTaxes(0);
    view.bubbles().advance(/*seconds=*/2, {});
    EXPECT_TRUE(view.hasBubbleJustVanished(bubble));
    // Together with the two seconds above this makes 3.1, just past the limit of three.
    view.bubbles().advance(/*seconds=*/1.1, {});
    EXPECT_FALSE(view.hasBubbleJustVanished(bubble));
}

TEST_F(CityMapViewTest, signsAreHiddenFromFarAway)
{
    showTaxes(2000);
    // The large size comes last, which leaves the shared view as the other tests expect it.
    for (const QSizeF window : {QSizeF(844, 390), QSizeF(1920, 1080)}) {
        view.setSize(window);
        view.moveCamera().jumpTo({worldOf(kMiddleOfMap), view.camera().farthest});
        // The signal is sent by hand after the jump, so that whatever listens to it has caught up
        // before the view is asked.
        Q_EMIT view.cameraMoved();
        EXPECT_TRUE(view.isFarAway()) << window.width();
        EXPECT_EQ(view.bubbleAt(view.bubblePixel(anchorOf(forum))), IPoint::minusOne());
    }
}

TEST_F(CityMapViewTest, onlyChangedTilesAreRedrawn)
{
    view.showCity(shard, viewer, kGameTick);
    const auto changes = [&] { return view.things().changes(); };
    const quint64 before = changes();
    view.showCity(shard, viewer, kGameTick);
    // Showing an unchanged city again must not touch a single thing in the scene.
    EXPECT_EQ(changes(), before);

    const IPoint site = tileOf(forum) + IPoint(-4, 8);
    Land(shard, /*seed=*/0).build(buildingTypes::Well, site, /*rank=*/1, viewer.player);
    view.showChange(shard, viewer, kGameTick, site, /*range=*/4);
    // The lower bound proves that the well was drawn at all, and the upper one catches a redraw of
    // far more tiles than the building touched.
    EXPECT_GT(changes(), before);
    EXPECT_LT(changes(), before + 20);  // the well and the scrub it replaces
}

TEST_F(CityMapViewTest, walkersStayOnRoads)
{
    // The walkers get a scene of their own instead of the view's. It holds nothing else, so all
    // that is found in it is a walker, and it must be empty once they are removed.
    engine::SpriteSheets sheets;
    sheets.load(engine::SpriteSheets::indexFile("city"));
    engine::MapScene things(sheets);
    // This has to happen before readCity, so that the walkers start from the improved houses.
    for (Building house : shard.buildings())
        if (isHouse(house.Type()))
            house.set_Type(buildingTypes::House_Hovel_5);  // nobody comes out of the poorest houses
    WalkerManager walkers;
    walkers.readCity(shard, things);
    size_t mostWalkers = 0;
    std::set<std::string> kinds;
    for (int frame = 0; frame < 3000; ++frame) {  // five minutes
        walkers.advance(0.1);
        mostWalkers = std::max(mostWalkers, walkers.tilesOfWalkers().size());
        if (frame % 100 != 0) continue;  // tiles and sprites are checked once in ten seconds
        for (const IPoint tile : walkers.tilesOfWalkers()) EXPECT_TRUE(shard.tile(tile).isRoad());
        // The kind is the part of the picture's name before the first underscore, so
        // "BaseMale_x_1" would count as "BaseMale".
        for (const engine::Look* look : things.findVisible({}))  // everywhere
            kinds.insert(look->picture->name.section('_', 0, 0).toStdString());
    }
    EXPECT_GT(mostWalkers, 5u);
    EXPECT_LE(mostWalkers, WalkerManager::maxWalkers);
    EXPECT_THAT(kinds, testing::IsSupersetOf({"BaseMale", "CarryWalker", "ServiceWalker"}));
    walkers.RemoveAllWalkers();
    EXPECT_TRUE(things.findVisible({}).empty());
}

TEST_F(CityMapViewTest, buildingsGetTheirColoursBack)
{
    view.showCity(shard, viewer, kGameTick);
    // Takes the tint of each thing in the scene, so one colour left behind on any of them makes
    // the lists differ.
    const auto colours = [&] { return partOfEach(view.things().findVisible({}), &engine::Look::tint); };
    const auto before = colours();
    // Two kinds of tint are laid over each other, and a single revert has to remove both.
    view.GreyOutOtherPlayersBuildings();
    view.tintBuildings({{suburb.barracksID, Qt::red}});
    EXPECT_NE(colours(), before);
    view.RevertGreyedOutBuildings();
    EXPECT_EQ(colours(), before);
}

TEST_F(CityMapViewTest, aDraggedBuildingFollowsThePointer)
{
    view.showCity(shard, viewer, kGameTick);
    centreOnForum();
    PlacementBuildingSprite ghost(view);
    const IPoint start = tileOf(forum) + IPoint(6, 6);
    // Only tiles with a larger x than the start fit. So the ghost begins on a place that is
    // refused, and dragging it by (3, -2) makes it placeable.
    const auto fits = [&](IPoint northWest) { return northWest.x > start.x; };
    const auto check = [&](IPoint northWest) { return PlacementBuildingSprite::Verdict{.isValid = fits(northWest)}; };
    ghost.ActivatePlacementSprite({buildingTypes::Well}, start, {check, fits});
    EXPECT_FALSE(ghost.IsPlaceable());
    EXPECT_FALSE(ghost.hasBeenMoved());

    ASSERT_TRUE(view.takesDrag(pixelOf(start)));
    EXPECT_FALSE(view.takesDrag(pixelOf(start + IPoint(9, 0))));  // a drag beside it moves the map
    Q_EMIT view.dragged(pixelOf(start + IPoint(3, -2)));
    EXPECT_EQ(ghost.GetMapPosition(), start + IPoint(3, -2));
    EXPECT_TRUE(ghost.IsPlaceable());
    ghost.ClearBuilding();
    EXPECT_FALSE(view.takesDrag);  // the ghost has removed its function

    // Counted after the well's ghost has gone, so that the difference is the road alone.
    const size_t numThings = view.things().findVisible({}).size();
    ghost.ActivatePlacementSprite({buildingTypes::Road}, start, {check, fits});
    EXPECT_EQ(view.things().findVisible({}).size(), numThings + 1) << "a piece of road is a single tile";
}

}
