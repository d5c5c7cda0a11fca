#include "base/Find.h"
#include "model/actions/NewHome.h"
#include "model/records/MessageCalls.h"
#include "model/records/Worlds.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/ShardIdentifier.h"
#include "world/homes/Emigration.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"
#include "world/tests/Empire.h"

namespace {

struct HomesTest : testing::Test, OneVisitor {};

TEST_F(HomesTest, refusesNewPlayersWhenTheHomelandIsFull)
{
    ASSERT_TRUE(hasRoomForNewcomers(world));
    fillCities(world, listCities(world, kHomeland));
    EXPECT_FALSE(hasRoomForNewcomers(world));

    // Residents can still log in. New players get a refusal that names the reason.
    EXPECT_TRUE(Visitor(world).logIn("Anna", "secret").Success);
    Visitor newcomer(world);
    newcomer.createAccount("Late");
    ASSERT_EQ(newcomer.lastStatus, 200);
    EXPECT_EQ(newcomer.logIn("Late", "secret").ErrorCode, toInt(ErrorCodes::ERROR_CODE_CREATING_USER_FAILED));
}

TEST_F(HomesTest, tellsAPlayerWithoutACityThatAllAreFull)
{
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    fillCities(world, listPlaces(world, ShardIdentifier::isPlayerShard));
    EXPECT_EQ(anna.logIn("Anna", "secret").ErrorCode, toInt(ErrorCodes::ERROR_CODE_CREATING_USER_FAILED));
}

/// Guests who have only looked around lose their plots after three days, once most plots are taken.
TEST_F(HomesTest, idleGuestsMakeRoom)
{
    const auto enterAsGuest = [&](const std::string& guestID) {
        Visitor guest(world);
        guest.logInAsGuest(guestID);
        EXPECT_TRUE(guest.enter().Success);
        return guest;
    };
    const std::string idleID = world.accounts.createGuest();
    Visitor idle = enterAsGuest(idleID);
    Visitor active = enterAsGuest(world.accounts.createGuest());
    const int64_t home = world.firstShardID();
    idle.call(GetInitialShardInfoParams{.thisShardID = home});
    ASSERT_TRUE(active.call(SendShardChatParams{.thisShardID = home, .body = "Salve"}).Success);
    const auto livesThere = [&](const Visitor& visitor) { return world.places.livesIn(visitor.userID, home); };
    const auto passThreeDays = [&] {
        for (const Visitor& visitor : {idle, active, anna}) {
            DateTime& end = visitor.citizen().plotKeptUntil;
            if (end != DateTime::maximum()) end -= 3 * 24h;  // maximum() = the player keeps the plot
        }
        world.tick();
    };
    passThreeDays();
    EXPECT_TRUE(livesThere(idle)) << "there are enough free plots";

    // Thirteen of each city's sixteen plots are taken, so less than a quarter is free.
    fillCities(world, listCities(world, kHomeland), /*numResidents=*/13);
    skipTime(world, 40 * 24h);
    EXPECT_TRUE(livesThere(idle)) << "an absence of the server doesn't count";
    EXPECT_EQ(idle.ask<ZelcorWorldsResponse>("GET", "/world/").normal->front().activePlayer, 3) << "nor for players";
    passThreeDays();
    EXPECT_FALSE(livesThere(idle));
    EXPECT_TRUE(livesThere(active));
    EXPECT_TRUE(livesThere(anna));

    EXPECT_TRUE(livesThere(enterAsGuest(idleID))) << "the guest begins again";
}

TEST_F(HomesTest, aPlayerWithoutACityChoosesTheNextOne)
{
    const int64_t home = world.firstShardID();
    const auto forumIn = [&](int64_t cityShardID) {
        const Shard& shard = world.city(cityShardID)->shard;
        return *shard.getUserForum(anna.userID);
    };
    Building upgraded = forumIn(home);
    upgraded.set_Type(buildingTypes::Forum_3);
    upgraded.set_B5_CompletionTime(world.firstCity().gameTick() + 1h / 1ms);
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    const auto login = anna.logIn("Anna", "secret");
    EXPECT_TRUE(login.userShardEntries->empty());
    ASSERT_FALSE(login.availableShards->empty());
    const int64_t nextHome = login.availableShards->front();
    EXPECT_TRUE(world.places.isInhabited(nextHome)) << "inhabited cities come first";
    EXPECT_FALSE(contains(*login.availableShards, home)) << "closed to the player for a while";

    AddUserToShardParams request{.thisShardID = home, .preAllocate = true};  // only reserves a plot
    EXPECT_EQ(anna.call(request).ErrorCode,
              toInt(ErrorCodes::ERROR_CODE_ADD_USER_TO_SHARD__EVICTION_BLOCKED_FROM_CITY));
    request.thisShardID = nextHome;
    request.slot = findFreeSlot(world, anna.userID, nextHome);
    ASSERT_TRUE(anna.call(request).Success);
    request.preAllocate = false;
    const auto founded = anna.call(request);
    ASSERT_TRUE(founded.Success) << founded.ErrorCode;
    EXPECT_EQ(founded.userShardEntries->front().ShardID, nextHome);
    EXPECT_EQ(founded.legions->front().homeShard, nextHome);
    const int64_t timeLeft = forumIn(nextHome).B5_CompletionTime() - world.city(nextHome)->shard.gameTick();
    EXPECT_EQ(forumIn(nextHome).Type(), buildingTypes::Forum_3);
    EXPECT_NEAR(double(timeLeft), 1h / 1ms, 1min / 1ms) << "an upgrade isn't finished by a move";
    const auto slot = world.city(nextHome)->shard.getUserShardResources(anna.userID);
    ASSERT_TRUE(slot);
    EXPECT_EQ(founded.forumSlot, slot->getAsByteArray()) << "the reply shows the goods before the next update";
}

TEST_F(HomesTest, aPlayerHoldsOnePlotAtATime)
{
    MoveShardsParams move{.oldShardID = world.firstShardID(), .preAllocate = true};
    for (const int64_t city : listCities(world, kHomeland)) {
        if (city == move.oldShardID) continue;
        move.newShardID = city;
        move.forumSlot = findFreeSlot(world, anna.userID, city);
        ASSERT_TRUE(anna.call(move).Success);
    }
    size_t numHeld = 0;
    for (const Place& city : world.places.places) numHeld += city.heldPlots.size();
    EXPECT_EQ(numHeld, 1u) << "each reservation replaces the previous one";
}

TEST_F(HomesTest, aNewcomerCantTakeAReservedPlot)
{
    MoveShardsParams move{
        .oldShardID = world.firstShardID(), .newShardID = listCities(world, kHomeland).back(), .preAllocate = true};
    move.forumSlot = findFreeSlot(world, anna.userID, move.newShardID);
    EXPECT_EQ(checkPlotForNewcomer(world, move.newShardID, move.forumSlot), kAccepted);
    ASSERT_TRUE(anna.call(move).Success);
    EXPECT_EQ(checkPlotForNewcomer(world, move.newShardID, move.forumSlot),
              ErrorCodes::ERROR_CODE__MOVE_SHARDS__NO_AVAILABLE_CITY);
}

}
