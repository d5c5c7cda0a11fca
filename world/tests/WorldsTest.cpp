#include "model/records/Worlds.h"
#include "world/tests/Empire.h"

namespace {

/// The empire and the newcomers' island beside each other: one purse, two lives.
TEST(Worlds, lieBesideEachOther)
{
    const DateTime start = DateTime::fromText("2030-01-01T00:00:00Z").value();
    Worlds worlds(std::make_unique<Database>());
    World italy(worlds, {}, loadEmpire(), start);
    World island(worlds, WorldPlan::island(), loadEmpire(WorldPlan::island()), start);
    ASSERT_GT(island.map.mapData.size(), 0u);
    EXPECT_TRUE(ShardIdentifier::isFeedInShard(island.cityID()));

    ASSERT_TRUE(italy.admit("Anna", "secret"));
    Visitor inItaly(italy), onIsland(island);
    const auto home = inItaly.logIn("Anna", "secret");
    EXPECT_EQ(home.userShardEntries->front().ShardID, italy.cityID());
    onIsland.token = inItaly.token;
    const auto list = onIsland.ask<ZelcorWorldsResponse>("GET", "/world/");
    ASSERT_EQ(std::pair(list.normal->size(), list.feed->size()), std::pair(size_t{1}, size_t{1}));
    EXPECT_EQ(list.normal->front().feedInWorld, list.feed->front().worldID);
    EXPECT_EQ(list.feed->front().path, island.plan.callPath);
    const auto second = onIsland.enter();
    ASSERT_TRUE(second.Success) << second.ErrorCode;
    EXPECT_EQ(second.userShardEntries->front().ShardID, island.cityID());
    EXPECT_EQ(second.gameSettings->MapName, "feedin1");
    EXPECT_NE(second.userID, home.userID);
    EXPECT_EQ(italy.citizens.find(second.userID), nullptr);
    EXPECT_EQ(italy.cities.find(island.cityID()), nullptr);
    EXPECT_EQ(italy.citizens.findByName("Anna")->userID, home.userID);

    // Each has its own time, and hears its own calls.
    italy.tick();
    island.tick();
    island.tick();
    EXPECT_EQ(island.updateID() - italy.updateID(), 1);
    EXPECT_TRUE(inItaly.call(GetUserCurrenciesParams()).Success);
    EXPECT_TRUE(onIsland.call(GetUserCurrenciesParams()).Success);
    onIsland.userID = home.userID;
    onIsland.sessionID = home.sessionID;
    EXPECT_FALSE(onIsland.call(GetUserCurrenciesParams()).Success);
}

}
