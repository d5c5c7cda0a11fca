/*
 * Makes requests that need a city which must first catch up or be created, and checks who waits
 * and what stays. Each call is refused on purpose, by a missing legion or plot, so whatever is
 * saved afterwards comes from preparing the city and not from the order. `timesWaited` shows
 * whether the reply needed repeated requests.
 */
#include "base/Find.h"
#include "model/records/BuildingCalls.h"
#include "model/records/MessageCalls.h"
#include "world/tests/TwoPlayers.h"

// Work that takes long is done in other threads. Only the player who needs it waits, not the whole world.

namespace {

struct WaitingTest : TwoPlayers {
    /// A call that needs the city and is then refused, as there is no such legion.
    SetEntityUnitTarget_ReturnData moveMissingLegion(int64_t city)
    {
        const SetEntityUnitTargetParams order{.thisShardID = city, .legionID = -5};
        return anna.call(order);
    }
    // Reads the database rather than the city in memory, so a match with `world.updateID()` proves
    // that the city was saved.
    int64_t savedUpdate(int64_t city)
    {
        return world.database().number("SELECT updateID FROM cities WHERE shardID = ?", city);
    }
};

TEST_F(WaitingTest, aRefusedCallKeepsTheCityThatItHasWoken)
{
    const int64_t city = findForeignCity(world);
    world.visit(city);
    world.tick();
    world.worlds.worksInSteps = true;
    for (const std::chrono::minutes absence : {5min, 600min}) {
        skipTime(world, absence);
        // 5 minutes give false, so the first reply must come at once; 600 minutes are 10 hours, so
        // the second must be repeated at least once.
        const bool isLong = absence > 1h;
        EXPECT_FALSE(moveMissingLegion(city).Success);
        EXPECT_EQ(anna.timesWaited > 0, isLong) << "a night is simulated in another thread";
        EXPECT_EQ(savedUpdate(city), world.updateID());
        EXPECT_TRUE(world.cities.findAwake(city));
    }
}

TEST_F(WaitingTest, newLandIsMadeInAnotherThread)
{
    const auto guest = world.accounts.logInGuest(world.accounts.createGuest());
    constexpr int kMissingSlot = 99;
    PreMoveShardsCWParams preview{
        .forumSlot = kMissingSlot,
        .token = world.accounts.issueToken(guest->id, Accounts::kAccountToken, world.machineNow())};
    world.worlds.worksInSteps = true;
    const auto cities = listCities(world, kHomeland);
    // Null if every listed city is founded already.
    const auto* newCity = findWhere(cities, [&](int64_t city) { return !world.cities.isFounded(city); });
    ASSERT_TRUE(newCity);
    preview.newShardID = *newCity;
    EXPECT_FALSE(anna.call(preview).Success) << "there is no such plot";
    EXPECT_GT(anna.timesWaited, 0);
    EXPECT_EQ(savedUpdate(*newCity), world.updateID()) << "the refusal doesn't undo the new land";
    EXPECT_TRUE(anna.call(GetInitialShardInfoParams{.thisShardID = *newCity}).Success);
    // Each request restarts the count, so this zero belongs to the second call alone, which finds
    // the land ready.
    EXPECT_EQ(anna.timesWaited, 0);
}

}
