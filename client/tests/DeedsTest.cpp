/*
 * Runs a client's orders against a world in the same process and compares the two sides after
 * calls were held, refused, lost or answered out of order. One table lists deeds with a check for
 * their result, another the courses a request can take, and the first test crosses the two. The
 * sale test reuses the courses to compare coins and goods, and the later tests deal with changed
 * prices, repeated orders and the numbers of answers. Time passes on a fake clock shared by world
 * and player, so each test has to advance it and update the player before it looks at a result.
 */
#include "client/tests/LocalGame.h"
#include "model/actions/BuildingAction.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlanningPermissions.h"
#include "model/actions/WharfTrade.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Wharves.h"
#include "model/records/LegionCalls.h"
#include "model/records/ResearchCalls.h"
#include "model/records/SessionCalls.h"

#include <gmock/gmock.h>

namespace {

constexpr int64_t kStandardMarket = 0;  // for a world without capitals
constexpr int kManyUnits = 1'000'000;   // enough goods to change a market's price

/// A player with a well beside a road, in a city with docks and a wharf.
struct GameWithWell {
    // The order of these members matters: the player is built from the world and the clock, and
    // `client` refers into the player, so each has to come after what it uses.
    FakeClock clock;
    World world{kStart};
    LocalPlayer anna{world, clock, "Anna"};
    Client& client = anna.client;

    GameWithWell()
    {
        Shard& city = world.firstCity();
        constexpr int kDocksID = 300;
        constexpr int kWharfID = 301;
        // Docks and wharf are written straight into the server's city, without an order from the
        // client. Only the first entry names std::tuple; the loop takes its type from there and
        // the second entry converts to it.
        for (const auto& [type, id, y] :
             {std::tuple(buildingTypes::Docks, kDocksID, 60), {buildingTypes::Wharf_Wood, kWharfID, 70}})
            addBuilding(city, id, type, {60, y}, /*rank=*/6, PlayerID::Nobody).set_B1_Unlocked(true);
        tick();
        client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10}));
        tick();
        // The road covers (10,14), (11,14) and (12,14). The road deeds below depend on these
        // tiles: one continues at x = 13, one moves the tile at x = 12, and one removes x = 11 and
        // 12.
        const ManageRoadParams road{.logic = logicType::Road1,
                                    .batch = {{10, 14, 11, 14, 12, 14}}};  // x and y of each tile
        client.act<ManageRoad>(road);
        for (int i = 0; i < 40; ++i) tick();  // until the well is complete
        setHomeCity(client, city);
        // Tests compare the exact number of errors, so whatever the setup has caused must not
        // count.
        anna.errors.clear();
    }

    /// The player's record on the server.
    Citizen& citizen() { return anna.citizen(); }
    /// Returns whether the client shows the city as the server has it.
    bool showsServersCity() { return client.shards.playingShard() && anna.image() == world.firstCity().innerSpace; }
    // Passes the clock, the world and the player together, unlike the free tick(world, duration)
    // further down, which is given only the world.
    void tick() { endCycle(world, clock, anna); }
    /// After the return to a city the client is an update behind for some seconds.
    void catchUp()
    {
        clock.now += 5s;
        anna.update();
    }
};

// Relies on the docks that GameWithWell adds, since front() needs a list that isn't empty. The
// result is a copy, so changes to it don't reach the city.
Building dockOf(const Shard& city) { return findByBuildingTypeList(city, buildingTypes::Docks).front(); }

/// A deed, and whether a city's data contains its result.
const struct {
    const char* name;
    // Receives the well's ID as it was before the course began. Deeds that name a tile instead
    // ignore it.
    std::function<void(Client&, int well)> act;
    // Has to be false before the deed, because a refused deed is expected to leave it false, and
    // has to hold as well when the deed was ordered twice.
    std::function<bool(const Shard&, int well)> isDone;
} kDeeds[] = {
    {"build",
     [](Client& client, int) {
         client.act<PlaceBuilding>(placement(buildingTypes::FishFarm, {16, 10}));
     },
     [](const Shard& city, int) { return city.tile(16, 10).building() > 0; }},
    {"move",
     [](Client& client, int well) {
         // The order is made from the client's own record of the well at the moment of the call,
         // so the client must know the building by then.
         client.act<MoveBuilding>(MoveBuilding::orderToMove(*client.shards.building(well), {20, 10}));
     },
     [](const Shard& city, int well) { return city.tile(20, 10).building() == well; }},
    {"upgrade",
     [](Client& client, int well) {
         // The check wants exactly rank 2, so it would fail if a second order raised the well once
         // more.
         client.act<MoveBuilding>(MoveBuilding::orderToUpgrade(*client.shards.building(well)));
     },
     [](const Shard& city, int well) { return city.getBuildingPtr(well)->buildingUpgradeRank() == 2; }},
    {"put away", [](Client& client, int) { client.act<BuildingsDelete>({.atX = 10, .atY = 10}); },
     [](const Shard& city, int) { return city.tile(10, 10).building() == 0; }},
    {"switch off",
     [](Client& client, int well) {
         const BuildingActionParams request{.buildingID = well, .action = BuildingActions::TurnOff};
         client.act<BuildingAction>(request);
     },
     [](const Shard& city, int well) { return !city.getBuildingPtr(well)->turnedOn(); }},
    {"lay a road",
     [](Client& client, int) {
         const ManageRoadParams request{.logic = logicType::Road1, .batch = {{13, 14, 14, 14}}};
         client.act<ManageRoad>(request);
     },
     [](const Shard& city, int) { return city.tile(14, 14).isPlayersRoad(); }},
    {"move a road",
     [](Client& client, int) {
         const ManageRoadParams request{.atX = 12, .atY = 15, .logic = logicType::Road1, .oldX = 12, .oldY = 14};
         client.act<ManageRoad>(request);
     },
     [](const Shard& city, int) { return city.tile(12, 15).isPlayersRoad(); }},
    {"give towards the docks",
     [](Client& client, int) {
         // The ID comes from the client's city, whereas the check looks at whichever city it is
         // given. It only asks for more than 0 wood, so 7 and 14 both pass when the gift is
         // ordered twice.
         const BuildingDonationsParams gift{.thisBuildingID = dockOf(*client.shards.playingShard()).buildingID,
                                            .commodity = Commodities::Wood,
                                            .amount = 7};
         client.act<BuildingDonations>(gift);
     },
     [](const Shard& city, int) { return dockOf(city).B4_Wharf_Wood() > 0; }},
    {"remove roads",
     [](Client& client, int) {
         const ManageRoadParams request{.batch = {{11, 14, 12, 14}}, .batchDelete = true};
         client.act<ManageRoad>(request);
     },
     [](const Shard& city, int) { return !city.tile(12, 14).isPlayersRoad(); }},
};

/// What happens to a request on its way to the server and back.
struct Course {
    const char* name;
    // If false, the tests expect that the deed has no effect; the first one also expects exactly
    // one error for the player.
    bool isGranted;
    // Gets the deed as a function, so that a course can prepare the connection before the deed,
    // let time pass after it, or call it more than once.
    std::function<void(GameWithWell&, const std::function<void()>& act)> run;
};
const Course kCourses[] = {
    {"granted at once", true, [](GameWithWell&, const auto& act) { act(); }},
    {"granted late", true,
     [](GameWithWell& game, const auto& act) {
         // The call is held for two whole cycles. The release comes last and without an update, so
         // the test's own next update has to deal with what was held.
         game.anna.http.holdsCalls = true;
         act();
         game.tick();
         game.tick();
         game.anna.http.holdsCalls = false;
     }},
    {"ordered twice", true,
     [](GameWithWell&, const auto& act) {
         act();
         act();
     }},
    {"refused", false,
     [](GameWithWell& game, const auto& act) {
         game.anna.http.refuseCalls();
         act();
     }},
    {"received only when it is repeated", true,
     [](GameWithWell& game, const auto& act) {
         // The loss lasts until the test calls keepAnswers(), and only then can a repeated call
         // succeed.
         game.anna.http.loseCalls();
         act();
     }},
    {"answered only when it is repeated", true,
     [](GameWithWell& game, const auto& act) {
         // Here the request itself gets through, so the repeated call reaches a server that
         // already knows the order. The sale test's exact sums would reveal a second payment.
         game.anna.http.loseAnswers("/rpc");
         act();
     }},
    {"answered after the player has left the city", true,
     [](GameWithWell& game, const auto& act) {
         game.anna.http.holdsCalls = true;
         act();
         game.anna.update();
         // The city is left while the call is still held. Release and update follow before the
         // return, so the answer arrives when the client is in no city.
         game.client.shards.changeActiveShard(-1);
         game.anna.http.holdsCalls = false;
         game.anna.update();
         // The return is needed because showsServersCity() and the checks after the course use the
         // client's playing shard.
         game.client.shards.changeActiveShard(game.world.firstShardID());
     }},
};

TEST(Deeds, endInTheServersStateWithAnyAnswer)
{
    for (const auto& deed : kDeeds)
        for (const Course& course : kCourses) {
            // Names the pair in a failure message, for example "move, refused".
            SCOPED_TRACE(std::string(deed.name) + ", " + course.name);
            GameWithWell game;
            const int well = game.client.shards.playingShard()->tile(10, 10).building();
            // A failed ASSERT ends the whole test, including the pairs that haven't run yet.
            ASSERT_TRUE(game.showsServersCity() && well > 0);
            course.run(game, [&] { deed.act(game.client, well); });
            game.anna.update();
            // Lost calls count as granted here: the player must see no error while the client is
            // still going to repeat them.
            EXPECT_EQ(game.anna.errors.size(), course.isGranted ? 0u : 1u);
            // Has to come before the cycles below, or the repeated calls would be lost as well.
            game.anna.http.keepAnswers();
            game.tick();
            game.tick();
            game.catchUp();
            EXPECT_TRUE(game.showsServersCity());
            // The client's city was just found equal to the server's, so this one check speaks for
            // both sides.
            EXPECT_EQ(deed.isDone(*game.client.shards.playingShard(), well), course.isGranted);
        }
}

/// Compares coins and goods of client and server after every kind of answer to a sale.
TEST(Deeds, aSaleIsPaidOnceAtTheShownPrice)
{
    const WharfTradeParams sale{.commodity = Commodities::Wood, .amount = 10};
    for (const Course& course : kCourses) {
        SCOPED_TRACE(course.name);
        GameWithWell game;
        Citizen& citizen = game.citizen();
        const auto woodOf = [&](const Shard& city) {
            return city.getUserShardResources(citizen.userID)->getCommodity(Commodities::Wood);
        };
        // Used only to work out the price before the course runs, since one course leaves this
        // city and enters it again.
        const Shard& clientsCity = *game.client.shards.playingShard();
        const Shard& serversCity = game.world.firstCity();
        const auto price =
            double(WharfTrade::priceOf(clientsCity, *game.client.things.markets.find(kStandardMarket), sale));
        const double coins = citizen.coinBase;
        const double wood = woodOf(serversCity);
        int numOrders = 0;
        // act() returns whether the client accepted the order, so this counts 0 or 1 for each
        // call.
        course.run(game, [&] { numOrders += game.client.act<WharfTrade>(sale); });
        game.anna.http.keepAnswers();
        game.clock.now += 1500ms;  // the client repeats a lost call
        game.anna.update();
        // An accepted order must be carried out once. If both orders of "ordered twice" are
        // accepted, wood falls by 20 and coins rise by twice the price; if only one is, by 10 and
        // a single price.
        const int numTrades = course.isGranted ? numOrders : 0;
        // Without any accepted order the two comparisons below would hold even though nothing was
        // sold.
        EXPECT_GT(numOrders, 0);
        EXPECT_EQ(citizen.coinBase, coins + numTrades * price);
        EXPECT_EQ(woodOf(serversCity), wood - numTrades * sale.amount);
        game.tick();
        game.tick();
        game.catchUp();
        EXPECT_TRUE(game.showsServersCity());
    }

    GameWithWell game;  // the client doesn't know the new price yet
    // Changes the market on the server only, so the client's first order still relies on the old
    // price.
    game.world.markets.find(kStandardMarket)->changeStock(Commodities::Wood, -kManyUnits, game.world.now());
    for (const bool knowsPrice : {false, true}) {
        game.client.act<WharfTrade>(sale);
        game.anna.update();
        // Errors aren't cleared between the rounds. A single entry after the second round
        // therefore means that the second order was accepted at the new price.
        EXPECT_THAT(game.anna.errors, testing::ElementsAre(ErrorCodes::ERROR_CODE_WHARF_TRADE__INCORRECT_COST))
            << (knowsPrice ? "no further refusal" : "the price has changed");
        game.tick();
        game.tick();
    }
}

/// The price changes while the player's machine sleeps.
TEST(Deeds, aSaleIsRefusedAtALowerPriceThanAgreed)
{
    GameWithWell game;
    const Citizen& citizen = game.citizen();
    WharfTradeParams sale{.commodity = Commodities::Wood, .amount = 10};
    // Fixes the agreed price before the market changes, and both rounds send this same value.
    sale.price = WharfTrade::priceOf(*game.client.shards.playingShard(),
                                     *game.client.things.markets.find(kStandardMarket), sale);
    for (const bool isHigher : {true, false}) {
        game.world.markets.find(kStandardMarket)
            ->changeStock(Commodities::Wood, isHigher ? -kManyUnits : kManyUnits, game.world.now());
        tick(game.world, 1min);
        // Read after the minute has passed, so that the world's own changes to the coins in that
        // time don't count as proceeds of the sale.
        const double coins = citizen.coinBase;
        game.client.act<WharfTrade>(sale);
        game.anna.update();
        // At a higher price the sale goes through and pays more than agreed, so the agreed price
        // is a lower limit and not the sum paid.
        if (isHigher) EXPECT_GT(citizen.coinBase, coins + double(*sale.price));
        else EXPECT_EQ(citizen.coinBase, coins);
        EXPECT_EQ(game.anna.errors.size(), isHigher ? 0u : 1u);
    }
    EXPECT_THAT(game.anna.errors, testing::ElementsAre(ErrorCodes::ERROR_CODE_WHARF_TRADE__INCORRECT_COST));
}

/// With a slow connection the player closes the panel and gives the same order again.
TEST(Deeds, aRepeatedOrderIsSentOnce)
{
    GameWithWell game;
    Citizen& citizen = game.citizen();
    // Server and client keep separate records of the coins, so both have to be set.
    citizen.coinBase = game.client.user.coinBase = 5000;
    const int fundBefore = citizen.relocationFund;
    DonateDenariiToCityfundParams gift{.amount = 10};
    game.anna.http.holdsCalls = true;
    EXPECT_TRUE(game.client.act<DonateDenariiToCityfund>(gift));
    game.clock.now += 14s;
    game.anna.update();
    EXPECT_FALSE(game.client.act<DonateDenariiToCityfund>(gift));
    EXPECT_TRUE(game.client.deeds.isOnItsWay<DonateDenariiToCityfund>(gift));
    // Another amount makes it another order, because the parameters are compared as well as the
    // kind of call.
    gift.amount = 20;
    EXPECT_FALSE(game.client.deeds.isOnItsWay<DonateDenariiToCityfund>(gift));
    EXPECT_TRUE(game.client.act<DonateDenariiToCityfund>(gift)) << "another order isn't refused";
    game.anna.update();
    EXPECT_EQ(citizen.relocationFund, fundBefore + 10)
        << "it must not overtake the first one, which may have been lost";
    game.anna.http.holdsCalls = false;
    game.anna.update();
    // Both gifts have arrived, 10 + 20 = 30, and the refused repetition of the first one has added
    // nothing.
    EXPECT_EQ(citizen.relocationFund, fundBefore + 30);
    EXPECT_EQ(game.client.user.relocationFund, fundBefore + 30);
    EXPECT_TRUE(game.client.act<DonateDenariiToCityfund>(gift)) << "its answer has arrived";
}

TEST(Deeds, panelsShowThatAnOrderIsOnItsWay)
{
    GameWithWell game;
    game.client.user.coinBase = 5000;
    const Lifetime panel;
    bool isShown = false;
    // `isShown` changes only inside this listener. The two checks below therefore also prove that
    // a notice is sent when the order sets out and again when its answer arrives.
    game.client.notices.listen(Topic::Cities, panel, [&] { isShown = game.client.deeds.isOnItsWay(Topic::Cities); });
    game.anna.http.holdsCalls = true;
    EXPECT_TRUE(game.client.act<DonateDenariiToCityfund>({.amount = 10}));
    game.anna.update();
    EXPECT_TRUE(isShown);
    game.anna.http.holdsCalls = false;
    game.anna.update();
    EXPECT_FALSE(isShown);
}

TEST(Deeds, anOrderStaysOnItsWayWhileTheLineIsAway)
{
    GameWithWell game;
    Citizen& citizen = game.citizen();
    citizen.coinBase = game.client.user.coinBase = 5000;
    const int fundBefore = citizen.relocationFund;
    const DonateDenariiToCityfundParams gift{.amount = 10};
    game.anna.http.loseCalls();
    EXPECT_TRUE(game.client.act<DonateDenariiToCityfund>(gift));
    passSeconds(game.clock, game.anna, 46s, &game.world);
    // After 46 seconds without an answer the same order still counts as on its way, so it isn't
    // accepted a second time.
    EXPECT_FALSE(game.client.act<DonateDenariiToCityfund>(gift));
    game.anna.http.keepAnswers();
    passSeconds(game.clock, game.anna, 10s, &game.world);
    // The client has repeated the lost call by itself, and the fund has grown by one gift, not
    // two.
    EXPECT_EQ(citizen.relocationFund, fundBefore + 10);
}

/// The first of two orders is lost on its way, and the client repeats it after the second one. So the answer to the
/// first order has the newer data, although its request has the lower number.
TEST(Deeds, aLateOrderUpdatesVaultAndResearch)
{
    GameWithWell game;
    Client& client = game.client;
    client.game.PlayingShardID = game.world.firstShardID();
    game.anna.update();
    int32_t number = 0;
    // Asks the server for a real answer to learn its current number, so that the made-up replies
    // below fit in with those the client has already seen.
    client.ask(CallKind::question(), GetTransientItemListParams{}, game.anna.panel,
               [&](const GetTransientItemList_ReturnData& reply) { number = reply.unique; });
    game.anna.update();
    ASSERT_GT(number, 1);
    // With number 12, the second order's answer 12 comes first and the repeated order's answer 11
    // after it.
    for (const int32_t answerNumber : {number, number - 1}) {
        const bool isRepeatedOrder = answerNumber < number;
        GetTransientItemList_ReturnData reply;
        reply.unique = answerNumber;
        reply.transientItems.emplace(isRepeatedOrder ? 0 : 1);  // the repeated order has emptied the vault
        // Every reply passes through onEveryReply() before its own handler takes the data.
        client.calls.onEveryReply(/*callName=*/"", reply);
        client.user.takePossessions(reply);
        ResearchCancel_ReturnData research;
        research.unique = answerNumber;
        research.currentResearch = isRepeatedOrder ? Researches::NONE : Researches::Fish_Production;
        client.user.takeBalances(research);
    }
    // The late reply has the lower number, so its empty vault and its cancelled research are not
    // taken over for now.
    EXPECT_EQ(client.user.transientItems.size(), 1u);
    EXPECT_EQ(client.user.currentResearch, Researches::Fish_Production);
    game.clock.now += 31s;  // the client asks for uncertain data every thirty seconds
    game.anna.update();
    // On the server the vault is empty and nothing is being researched, as the replies above were
    // made up. Asking again replaces what the client had kept.
    EXPECT_TRUE(client.user.transientItems.empty());
    EXPECT_EQ(client.user.currentResearch, Researches::NONE);
}

/// The first answer arrives after the second one.
TEST(Deeds, anOlderListChangesNothing)
{
    GameWithWell game;
    ClientUserData& user = game.client.user;
    struct Answer {
        int32_t number;
        size_t items;
        size_t cities;
        int legionsShard;
    };
    // Hands over two replies with the same number: one with vault and legions, the other with the
    // cities. The vault and city lists hold default entries, because only their lengths are
    // compared.
    const auto take = [&](const Answer& answer) {
        GetInitialShardInfo_ReturnData reply;
        reply.unique = answer.number;
        reply.transientItems.emplace(answer.items);
        reply.legions.emplace(1);
        reply.legions->front().legionID = 7;
        reply.legions->front().UserID = user.userID;
        reply.legions->front().currentShard = answer.legionsShard;
        user.takePossessions(reply);
        SpendUrbanPoints_ReturnData places;
        places.unique = answer.number;
        places.cityData.emplace(answer.cities);
        user.takePossessions(places);
    };
    take({.number = 1002, .items = 2, .cities = 3, .legionsShard = 8});
    // Number 1001 is older than 1002, so vault, cities and legion must all keep the values of the
    // first call.
    take({.number = 1001, .items = 1, .cities = 2, .legionsShard = 9});
    EXPECT_EQ(user.transientItems.size(), 2u);
    EXPECT_EQ(user.cityData.size(), 3u);
    EXPECT_EQ(user.legions.getLegion(7)->currentShard, 8);

    // After an answer about a legion, older answers still count for everything but this legion.
    MoveLegion_ReturnData march;
    march.unique = 1004;
    march.legion.emplace(*user.legions.getLegion(7));
    march.legion->currentShard = -1;
    user.takePossessions(march);
    // Number 1003 is newer than the lists' 1002 but older than the legion's 1004. So the vault
    // grows to 4 items, while legion 7 stays at -1 and doesn't go to 9.
    take({.number = 1003, .items = 4, .cities = 4, .legionsShard = 9});
    EXPECT_EQ(user.transientItems.size(), 4u);
    EXPECT_EQ(user.legions.getLegion(7)->currentShard, -1);
}

}
