#include "model/city/Council.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/tests/Empire.h"

namespace {

using enum CityLeaderActions;

const DateTime start = DateTime::fromText("2030-01-01T00:00:00Z").value();

/// Anna leads a city where others live, too.
struct CouncilTest : testing::Test {
    World world{std::make_unique<Database>(), loadEmpire(), start};
    Visitor anna{world};

    void SetUp() override
    {
        world.admit("Anna", "verysecret");
        anna.logIn("Anna", "verysecret");
        world.citizens.find(anna.userID)->rank = 41;
        takeOffice(city(), slotOf(anna.userID));
        slotOf(anna.userID).set_SR2_CurrentVotes(1'000);
    }
    Shard& city() { return world.city(world.cityID())->shard; }
    ShardResources slotOf(int64_t userID) { return *city().getUserShardResources(userID); }
    std::vector<int64_t> others()
    {
        std::vector<int64_t> others;
        for (const ShardResources& slot : city().getAllActiveShardResources())
            if (slot.SR8_UserID() != anna.userID) others.push_back(slot.SR8_UserID());
        return others;
    }
    CityLeaderAction_ReturnData decide(CityLeaderActions action, int64_t userID)
    {
        CityLeaderActionParams request;
        request.thisShardID = world.cityID();
        request.action = action;
        request.slotID = slotOf(userID).ID;
        request.targetUserID = userID;
        return anna.call(request);
    }
};

TEST_F(CouncilTest, putsOutWhomThreeWantToGo)
{
    for (const int64_t other : others())
        if (!slotOf(other).SR1_Status_IsDeputy()) decide(AppointDeputy, other);
    const int64_t target = others().back();
    const CityLeaderAction_ReturnData first = decide(StartKickUnwanted, target);
    ASSERT_TRUE(first.Success);
    EXPECT_EQ(first.timer, 0) << "one vote isn't enough";
    EXPECT_EQ(first.evictors->size(), 4u);
    for (int tick = 0; tick < 340 && slotOf(target).SR5_EvictionTimer() == 0; ++tick) world.tick();
    EXPECT_GT(slotOf(target).SR5_EvictionTimer(), 0) << "the deputies join her";
    EXPECT_EQ(world.citizens.read(target)->cityData[0].evictionNoticeReason, EvictionReasons::Eviction);

    Citizen& citizen = *world.citizens.find(target);
    citizen.cityData[0].evictionNoticeTime = world.now();
    world.clock.look(citizen);
    world.clock.run(citizen, world.now());
    EXPECT_FALSE(city().getUserShardResources(target));
    EXPECT_EQ(citizen.cityData[0].lostReason, CityLostReasons::Evicted);
    EXPECT_TRUE(world.citizens.read(anna.userID)->hasNewReports);
}

TEST_F(CouncilTest, putsOutWhoIsAwayUnlessHeComesBack)
{
    const int64_t target = others().front();
    EXPECT_EQ(decide(KickInactive, target).ErrorCode, toInt(ErrorCodes::ERROR_CODE_CITYLEADERACTION__TARGET_NOT_INACTIVE));
    slotOf(target).set_SR5_LastActivityTime(0);
    for (ShardResources slot : city().getAllActiveShardResources())
        slot.set_SR5_LastActivityTime(slot.SR8_UserID() == target ? 1 : city().gameTick());
    const bool isLongAgo = isCityUserInactive(slotOf(target), city().gameTick());
    EXPECT_EQ(decide(KickInactive, target).Success, isLongAgo);
}

}
