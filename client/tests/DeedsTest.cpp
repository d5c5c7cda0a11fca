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

#include <gtest/gtest.h>

namespace {

/// A player with a well beside a road, to try a deed with every kind of answer.
struct Deeds {
    FakeClock clock;
    World world{DateTime::fromText("2030-01-01T00:00:00Z").value()};
    LocalPlayer anna{world, clock, "Anna"};
    Client& client = anna.client;

    Deeds()
    {
        Shard& city = world.city(world.cityID())->shard;
        for (const auto& [type, id] : {std::pair(buildingTypes::Docks, 300), {buildingTypes::Wharf_Wood, 301}}) {
            Building building = *city.getBuildingPtr(id);
            building.set_Type(type);
            building.set_X(60);
            building.set_Y(int16_t(id - 240));
            building.set_buildingUpgradeRank(6);
            building.set_B1_Unlocked(1);
        }
        city.variables().set_VAR2_HighestBuildingID(302);
        tick();
        client.act<PlaceBuilding>(placement(buildingTypes::Well, 10, 10));
        tick();
        ManageRoadParams road;
        road.logic = logicType::Road1;
        road.batch = {10, 14, 11, 14, 12, 14};
        client.act<ManageRoad>(road);
        for (int i = 0; i < 40; ++i) tick();  // until the well is complete
        UserShardEntry home;
        home.ShardID = world.cityID();
        home.thisPlayerID = toInt(city.findPlayer(client.user.userID));
        client.user.cities.importUserShardEntries({home});
        anna.errors.clear();
    }

    const Bytes& truth() { return world.city(world.cityID())->shard.innerSpace; }
    bool isTrue() { return client.shards.playingShard() && anna.image() == truth(); }
    void tick()
    {
        anna.update();
        world.tick();
        clock.now = (clock.now / 10'000 + 1) * 10'000 + 2'000;
        anna.update();
    }
    /// After the return to a city the client is an update behind for some seconds.
    void catchUp()
    {
        clock.now += 5'000;
        anna.update();
    }
};

Building dockOf(const Shard& city) { return findByBuildingTypeList(city, buildingTypes::Docks).at(0); }

/// A deed, and whether a city's image contains it.
const struct {
    const char* name;
    std::function<void(Client&, int well)> ask;
    std::function<bool(const Shard&, int well)> isDone;
} kDeeds[] = {
    {"build", [](Client& client, int) { client.act<PlaceBuilding>(placement(buildingTypes::FishFarm, 16, 10)); },
     [](const Shard& city, int) { return city.tile(16, 10).building() > 0; }},
    {"move",
     [](Client& client, int well) {
         MoveBuildingParams wish;
         wish.thisBuildingID = well;
         wish.buildingType = buildingTypes::Well;
         wish.atX = 20;
         wish.atY = 10;
         client.act<MoveBuilding>(wish);
     },
     [](const Shard& city, int well) { return city.tile(20, 10).building() == well; }},
    {"upgrade",
     [](Client& client, int well) {
         MoveBuildingParams wish;
         wish.thisBuildingID = well;
         wish.buildingType = buildingTypes::Well;
         wish.atX = wish.atY = -1;
         wish.upgrade = true;
         wish.currentBuildingRank = 1;
         client.act<MoveBuilding>(wish);
     },
     [](const Shard& city, int well) { return city.getBuildingPtr(well)->buildingUpgradeRank() == 2; }},
    {"put away",
     [](Client& client, int) {
         BuildingsDeleteParams wish;
         wish.atX = 10;
         wish.atY = 10;
         client.act<BuildingsDelete>(wish);
     },
     [](const Shard& city, int) { return city.tile(10, 10).building() == 0; }},
    {"switch off",
     [](Client& client, int well) {
         BuildingActionParams wish;
         wish.buildingID = well;
         wish.action = BuildingActions::TurnOff;
         client.act<BuildingAction>(wish);
     },
     [](const Shard& city, int well) { return !city.getBuildingPtr(well)->turnedOn(); }},
    {"lay a road",
     [](Client& client, int) {
         ManageRoadParams wish;
         wish.logic = logicType::Road1;
         wish.batch = {13, 14, 14, 14};
         client.act<ManageRoad>(wish);
     },
     [](const Shard& city, int) { return city.tile(14, 14).type() == logicType::Road1; }},
    {"move a road",
     [](Client& client, int) {
         ManageRoadParams wish;
         wish.logic = logicType::Road1;
         wish.atX = 12;
         wish.atY = 15;
         wish.oldX = 12;
         wish.oldY = 14;
         client.act<ManageRoad>(wish);
     },
     [](const Shard& city, int) { return city.tile(12, 15).type() == logicType::Road1; }},
    {"give towards the docks",
     [](Client& client, int) {
         BuildingDonationsParams gift;
         gift.thisBuildingID = dockOf(*client.shards.playingShard()).buildingID;
         gift.commodity = Commodities::Wood;
         gift.amount = 7;
         client.act<BuildingDonations>(gift);
     },
     [](const Shard& city, int) { return dockOf(city).B4_Wharf_Wood() > 0; }},
    {"take up roads",
     [](Client& client, int) {
         ManageRoadParams wish;
         wish.batchDelete = true, wish.batch = {11, 14, 12, 14};
         client.act<ManageRoad>(wish);
     },
     [](const Shard& city, int) { return city.tile(12, 14).type() != logicType::Road1; }},
};

struct Fate {
    const char* name;
    bool isHeard;  // reaches the server
    bool isTold;   // the player is told of an error
    std::function<void(Deeds&, const std::function<void()>& ask)> happen;
};
const Fate kFates[] = {
    {"granted at once", true, false, [](Deeds&, const auto& ask) { ask(); }},
    {"granted late", true, false,
     [](Deeds& game, const auto& ask) {
         game.anna.http.holdsCalls = true;
         ask();
         game.tick();
         game.tick();
         game.anna.http.holdsCalls = false;
     }},
    {"asked twice", true, false,
     [](Deeds&, const auto& ask) {
         ask();
         ask();
     }},
    {"refused", false, true,
     [](Deeds& game, const auto& ask) {
         game.anna.http.insteadOfCalls = {200, "xerror:302:no", {}};
         ask();
     }},
    {"heard only the third time", true, false,
     [](Deeds& game, const auto& ask) {
         game.anna.http.insteadOfCalls = {0, {}, "no line"};
         ask();
     }},
    {"answered only the third time", true, false,
     [](Deeds& game, const auto& ask) {
         game.anna.http.spoil = [&http = game.anna.http](HttpAnswer& answer) {
             if (http.path == "/rpc") answer = {0, {}, "no line"};
         };
         ask();
     }},
    {"answered when he has left the city", true, false,
     [](Deeds& game, const auto& ask) {
         game.anna.http.holdsCalls = true;
         ask();
         game.anna.update();
         game.client.shards.changeActiveShard(-1);
         game.anna.http.holdsCalls = false;
         game.anna.update();
         game.client.shards.changeActiveShard(game.world.cityID());
     }},
};

TEST(Deeds, endInTheServersStateWithAnyAnswer)
{
    for (const auto& deed : kDeeds)
        for (const Fate& fate : kFates) {
            SCOPED_TRACE(std::string(deed.name) + ", " + fate.name);
            Deeds game;
            const int well = game.client.shards.playingShard()->tile(10, 10).building();
            ASSERT_TRUE(game.isTrue() && well > 0);
            fate.happen(game, [&] { deed.ask(game.client, well); });
            game.anna.update();
            EXPECT_EQ(game.anna.errors.size(), fate.isTold ? 1u : 0u);
            game.anna.http.insteadOfCalls.reset();
            game.anna.http.spoil = [](HttpAnswer&) {};
            game.tick();
            game.tick();
            game.catchUp();
            EXPECT_TRUE(game.isTrue());
            EXPECT_EQ(deed.isDone(*game.client.shards.playingShard(), well), fate.isHeard);
        }
}

/// Compares coins and goods of client and server after every kind of answer to a trade.
TEST(Deeds, aTradeIsPaidOnceAtTheShownPrice)
{
    for (const Fate& fate : kFates) {
        SCOPED_TRACE(fate.name);
        Deeds game;
        Citizen& citizen = *game.world.citizens.find(game.client.user.userID);
        const auto woodOf = [&](const Shard& city) {
            return city.getUserShardResources(citizen.userID)->getCommodity(Commodities::Wood);
        };
        WharfTradeParams trade;
        trade.commodity = Commodities::Wood;
        trade.amount = 10;
        const Shard& shown = *game.client.shards.playingShard();
        const auto price = double(WharfTrade::priceOf(shown, *game.client.things.markets.find(0), trade));
        const double coins = citizen.coinBase, wood = woodOf(game.world.city(game.world.cityID())->shard);
        int asked = 0;
        fate.happen(game, [&] { asked += game.client.act<WharfTrade>(trade); });
        game.anna.http.insteadOfCalls.reset();
        game.anna.http.spoil = [](HttpAnswer&) {};
        game.clock.now += 1'500;  // the client repeats a lost call
        game.anna.update();
        const int done = fate.isHeard ? asked : 0;
        EXPECT_GT(asked, 0);
        EXPECT_EQ(citizen.coinBase, coins + done * price);
        EXPECT_EQ(woodOf(game.world.city(game.world.cityID())->shard), wood - done * 10);
        game.tick();
        game.tick();
        game.catchUp();
        EXPECT_TRUE(game.isTrue());
    }

    Deeds play;  // the client doesn't know the new price yet
    WharfTradeParams trade;
    trade.commodity = Commodities::Wood;
    trade.amount = 10;
    play.world.markets.find(0)->change(Commodities::Wood, -1'000'000, play.world.now());
    for (const bool isTold : {false, true}) {
        play.client.act<WharfTrade>(trade);
        play.anna.update();
        EXPECT_EQ(play.anna.errors, std::vector{ErrorCodes::ERROR_CODE_WHARF_TRADE__INCORRECT_COST}) << isTold;
        play.tick();
        play.tick();
    }
}

/// With a slow connection the player closes the panel and gives the same order again.
TEST(Deeds, aRepeatedOrderIsSentOnce)
{
    Deeds game;
    Citizen& citizen = *game.world.citizens.find(game.client.user.userID);
    citizen.coinBase = game.client.user.coinBase = 5'000;
    const int before = citizen.relocationFund;
    DonateDenariiToCityfundParams gift;
    gift.amount = 10;
    game.anna.http.holdsCalls = true;
    EXPECT_TRUE(game.client.act<DonateDenariiToCityfund>(gift));
    game.clock.now += 6'000;  // the topic's lock has timed out
    game.anna.update();
    EXPECT_FALSE(game.client.act<DonateDenariiToCityfund>(gift));
    gift.amount = 20;
    EXPECT_TRUE(game.client.act<DonateDenariiToCityfund>(gift)) << "another order isn't kept waiting";
    game.anna.http.holdsCalls = false;
    game.anna.update();
    EXPECT_EQ(citizen.relocationFund, before + 30);
    EXPECT_EQ(game.client.user.relocationFund, before + 30);
    EXPECT_TRUE(game.client.act<DonateDenariiToCityfund>(gift)) << "its answer has come";
}

/// The first answer arrives after the second one.
TEST(Deeds, anOlderListChangesNothing)
{
    Deeds game;
    ClientUserData& user = game.client.user;
    const auto answer = [&](int number, int items, int cities, int legion) {
        GetInitialShardInfo_ReturnData reply;
        reply.unique = number;
        reply.transientItems.emplace(size_t(items));
        reply.legions.emplace(1);
        reply.legions->front().legionID = 7;
        reply.legions->front().UserID = user.userID;
        reply.legions->front().currentShard = legion;
        user.takePossessions(reply);
        SpendUrbanPoints_ReturnData places;
        places.unique = number;
        places.cityData.emplace(size_t(cities));
        user.takePossessions(places);
    };
    answer(1'002, 2, 3, 8);
    answer(1'001, 1, 2, 9);
    EXPECT_EQ(user.transientItems.size(), 2u);
    EXPECT_EQ(user.cities.cityData.size(), 3u);
    EXPECT_EQ(user.legions.getLegion(7)->currentShard, 8);

    // An answer about one legion doesn't make older news of others outdated.
    MoveLegion_ReturnData march;
    march.unique = 1'004;
    march.legion.emplace(*user.legions.getLegion(7));
    march.legion->currentShard = -1;
    user.takePossessions(march);
    answer(1'003, 4, 4, 9);
    EXPECT_EQ(user.transientItems.size(), 4u);
    EXPECT_EQ(user.legions.getLegion(7)->currentShard, -1);
}

}
