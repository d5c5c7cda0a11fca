#include "model/records/BuildingCalls.h"
#include "model/records/MessageCalls.h"
#include "world/tests/Siege.h"

// Work that takes long is done in other threads. Only the player who needs it waits, not the whole world.

namespace {

struct WaitingTest : Siege {
    /// Returns a city of simulated citizens.
    int64_t foreignCity()
    {
        for (const Place& place : world.places.places)
            if (ShardIdentifier::isPlayerShard(place.shardID) && !place.residents.empty() && place.shardID != shardID)
                return place.shardID;
        return 0;
    }
    /// A call that the world refuses, as Anna has no legion there.
    SetEntityUnitTarget_ReturnData moveStrangersLegion(int64_t place)
    {
        SetEntityUnitTargetParams order;
        order.thisShardID = place;
        order.legionID = -5;
        return anna.call(order);
    }
    int64_t savedUpdate(int64_t place)
    {
        Database::Rows rows = world.database().rows("SELECT updateID FROM cities WHERE shardID = ?", place);
        return rows.next() ? rows.number(0) : -1;
    }
};

TEST_F(WaitingTest, aRefusedCallKeepsTheCityThatItHasWoken)
{
    const int64_t place = foreignCity();
    world.visit(place);
    pass(1);
    world.worlds.worksInSteps = true;
    for (const std::chrono::minutes absence : {5min, 600min}) {
        world.catchUp(world.machineNow() + absence);
        const bool isLong = absence > 1h;
        EXPECT_FALSE(moveStrangersLegion(place).Success);
        EXPECT_EQ(anna.timesWaited > 0, isLong) << "a night is simulated in another thread";
        EXPECT_EQ(savedUpdate(place), world.updateID());
        EXPECT_TRUE(world.cities.findAwake(place));
    }
}

TEST_F(WaitingTest, newLandIsMadeInAnotherThread)
{
    const auto guest = world.accounts.logInGuest(world.accounts.createGuest());
    PreMoveShardsCWParams look{.forumSlot = 99};
    look.token = world.accounts.issueToken(guest->id, 0, world.machineNow());
    world.worlds.worksInSteps = true;
    for (const auto& [xyID, place] : world.map.mapData) {
        const int64_t city = world.map.getShardIDFromXY(xyID);
        if (!ShardIdentifier::isPlayerShard(city) || place.provinceLevel != 1 || world.cities.isFounded(city)) continue;
        look.newShardID = city;
        EXPECT_FALSE(anna.call(look).Success) << "there is no such plot";
        EXPECT_GT(anna.timesWaited, 0);
        EXPECT_EQ(savedUpdate(city), world.updateID()) << "the refusal doesn't undo it";
        EXPECT_TRUE(anna.call(GetInitialShardInfoParams{.thisShardID = city}).Success);
        EXPECT_EQ(anna.timesWaited, 0);
        return;
    }
}

}
