/*
 * Times costly operations of the model: decoding an update, reading a login reply, searches over
 * the map, a tick of a full city and a placement check. The test names begin with DISABLED_, so
 * GoogleTest skips them unless it is told to run disabled tests as well. Each test prepares its
 * input first and hands `measure` a lambda with just the work to be timed. The lambdas capture by
 * reference, so whatever one of them changes in a city or its layers is still there for the calls
 * that follow.
 */
#include "base/Delta.h"
#include "base/tests/Speed.h"
#include "model/actions/Placement.h"
#include "model/city/CityLife.h"
#include "model/layer/Barbarians.h"
#include "model/layer/GridSpread.h"
#include "model/layer/Movement.h"
#include "model/records/SessionCalls.h"
#include "model/rules/ResearchQueue.h"
#include "model/shard/ShardFiles.h"
#include "model/tests/city/CityFixture.h"

#include <random>

using enum buildingTypes;

namespace {

using ShardLayout::kLastTile;

/// Sixteen players with four houses and 44 other buildings each.
struct FullCity : TestCity {
    FullCity()
    {
        // Plot i gets kind i % 11, so the houses stand on plots 11, 22, 33 and 44, and the
        // remaining 44 of the 48 plots get other kinds. Adding a kind shifts this mix.
        constexpr buildingTypes kKinds[] = {House_Domus_1,   Taverna,     Shrine_1,   Healer, PostOffice, Washrooms,
                                            Gardens_Large_1, Grammaticus, SmallCourt, Well,   TimberYard};
        constexpr int kSuburb = 40;  // tiles along an edge
        constexpr int kSuburbsPerRow = 4;
        constexpr int kMargin = 2;
        constexpr int kPlot = 5;  // tiles along an edge
        constexpr int kPlotsPerRow = 7;
        Player resident;
        learnEverything(resident);
        // Forums use the player's number as their ID, so the other buildings must be numbered from
        // behind that range, or they would take over the record of a forum.
        int nextID = ShardLayout::kFirstAfterForums;
        for (int player = 1; player <= ShardLayout::kNumPlayerSlots; ++player) {
            // Suburbs lie four to a row. Player 6 is in column 5 % 4 = 1 and row 5 / 4 = 1, so
            // this suburb begins at {42, 42}. Seven plots of 5 tiles take 35 of its 40 tiles and
            // leave a gap before the next one.
            const int left = kMargin + (player - 1) % kSuburbsPerRow * kSuburb;
            const int top = kMargin + (player - 1) / kSuburbsPerRow * kSuburb;
            // The number of the player serves as user ID, forum ID and player ID at once. The
            // research goes into the slot that `settle` returns.
            setServiceResearch(settle(player, {left, top}, player, PlayerID(player)), resident.researches);
            // The forum stands on plot 0.
            for (int i = 1; i < kPlotsPerRow * kPlotsPerRow; ++i)
                place(kKinds[size_t(i) % std::size(kKinds)],
                      {left + i % kPlotsPerRow * kPlot, top + i / kPlotsPerRow * kPlot}, nextID++, PlayerID(player));
            // A road leads past the first plot of each row.
            for (int y = 0; y <= kPlotsPerRow * kPlot; ++y) tile(left + kPlot - 1, top + y).set_type(logicType::Road1);
        }
    }
};

TEST(Speed, DISABLED_updateOfACity)
{
    // Zeros and some random bytes, with twice as many changes as an update of a busy city has
    constexpr int kNumChanges = 3000;
    constexpr size_t kBytesPerChange = 8;
    // The fixed seed gives the same bytes in every run, which keeps timings comparable.
    std::mt19937 random(1);
    Bytes original(ShardLayout::kImageSize);
    // About three quarters of the bytes become zero.
    for (uint8_t& byte : original) byte = uint8_t(random() % 4 == 0 ? random() : 0);
    Bytes changed = original;
    for (int change = 0; change < kNumChanges; ++change) {
        // The modulus keeps all eight bytes inside the image: the highest position is size - 9, so
        // the last byte written is at size - 2. Changes may overlap, so at most 3000 * 8 = 24,000
        // bytes differ.
        const size_t position = random() % (changed.size() - kBytesPerChange);
        for (size_t i = 0; i < kBytesPerChange; ++i) changed[position + i] = uint8_t(random());
    }
    const Bytes file = ShardFiles::Update{.identifier = "1:2", .delta = encodeDelta(original, changed)}.encode();
    // Allocated once and with the size of the original, so the timed part doesn't include this
    // allocation. Each call starts from the unchanged `original`, not from the previous result.
    Bytes copy(original.size());
    measure("decode an update and apply it", 0.5, 1000, [&] {
        // A failing ASSERT leaves just the lambda, not the test, so the comparison after the
        // measurement is still made.
        const auto update = ShardFiles::Update::decode(file);
        ASSERT_TRUE(update && applyDelta(update->delta, original, copy));
    });
    EXPECT_TRUE(copy == changed);
}

TEST(Speed, DISABLED_loginReply)
{
    LoginUserAccountToken_ReturnData login{.userName = "Lucius Aelius"};
    // 64 legions with 20 cohorts each make 1280 formations, which together with the 300 researches
    // give the text its size.
    login.legions = std::vector(64, Legion{.formations = std::vector(20, Cohort_FormationSetup())});
    login.researches = std::vector(300, ResearchItem());
    const std::string json = toJson(login);
    measure("read a login reply of 150 kB", 2, 100, [&] {
        // A new object for each call, so nothing read before can help or disturb the next reading.
        LoginUserAccountToken_ReturnData read;
        EXPECT_TRUE(fromJson(json, read));
    });
}

TEST(Speed, DISABLED_searchesOverAWholeCity)
{
    TestCity city;
    LayerData layers;
    measure("visit all tiles", 1, 100, [&] {
        // Enters whatever tile it is asked about. Together with the missing limit, nothing in this
        // callback ends the search early.
        const auto enter = [](const GridNode&, IPoint, int) { return Step::Enter; };
        spreadFrom(layers, {&kMiddleOfMap, 1}, kAllDirections, kNoLimit, enter);
    });
    constexpr IPoint kLastCorner{kLastTile, kLastTile};
    measure("a way from corner to corner", 1, 100, [&] {
        // The spread has to come first, because the traceback finds its route in the layers that
        // the spread has filled.
        EXPECT_TRUE(spreadMovement(layers, city, {1, 1}, kLastCorner, kNoLimit));
        EXPECT_GT(tracebackRoute(layers, city, entityType::LegionMarker, kLastCorner).steps, 0);
    });
    const EPtr legion = city.addArmy(1, entityType::LegionMarker, {80, 80}, PlayerID(1));
    measure("a legion's way", 1, 100, [&] {
        EXPECT_TRUE(spreadMovementLegion(layers, city, {80, 80}, {150, 150}, kNoLimit, legion,
                                         /*attackCityMode=*/false));
    });
    // Has to follow the searches above, which run over grass, and precede the forum, whose tiles
    // would otherwise be turned into road.
    for (const IPoint tile : squareOf({1, 1}, kLastTile)) city.tile(tile).set_type(logicType::Road1);
    const Building forum = city.place(Forum, {80, 80}, 1);
    measure("what roads connect with a forum", 1, 100,
            [&] { EXPECT_TRUE(calcConnectedProductionBuildings(layers, city, forum).any()); });
}

TEST(Speed, DISABLED_aFullCity)
{
    FullCity city;
    LayerData layers;
    ServiceLayers services;
    measure("all services of a full city", 10, 100, [&] { services.generateServiceLayer(city); });
    CityLife life;
    measure("one tick of a full city", 5, 100, [&] {
        // The game clock follows `updateID`. Without this step each call would simulate the same
        // moment again.
        ++city.updateID;
        life.advance(city, layers, kFirstEpoch);
    });
    measure("barbarians around a new building", 0.05, 1000, [&] {
        triggerBarbHalls2(layers, city, {60, 60}, /*size=*/4, /*maxRange=*/7);
    });
}

TEST(Speed, DISABLED_placementNearBarbarians)
{
    constexpr IPoint kFreePlot{10, 10};
    constexpr int kPlayer = 1;  // also the ID of the player's forum
    TestCity city;
    // Only the owner of an area can build there.
    city.setPlayerZoneMapping(city.getZone(kFreePlot), PlayerID(kPlayer));
    Player player;
    player.userID = 77;
    // The same user ID as in `player` ties the forum and its slot to the player who asks for the
    // placement.
    city.settle(player.userID, {20, 20}, kPlayer);
    // The hall belongs to nobody and stands five tiles east of the plot. The house is still
    // expected to be allowed there.
    city.place(BarbHall1, {15, 10}, /*id=*/20, PlayerID::Nobody);
    measure("may a house stand near barbarians?", 0.05, 1000,
            [&] { EXPECT_EQ(testPlacement(city, player, House, kFreePlot), PlacementErrors::NoError); });
}

}
