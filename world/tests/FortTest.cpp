#include "battle/forts/FortItems.h"
#include "battle/forts/Forts.h"
#include "client/tests/Battlefield.h"
#include "model/records/LegionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/tests/TwoPlayers.h"
#include "world/war/Forts.h"

using enum ErrorCodes;

namespace {

struct FortTest : TwoPlayers {
    /// Teaches both players fortification.
    void SetUp() override
    {
        TwoPlayers::SetUp();
        for (const Visitor* visitor : {&anna, &bruno}) grantForts(visitor->citizen(), 5);
    }

    /// Returns the forts of Anna's buildings. A building without a fort gets one, and forts without a building are
    /// dropped.
    std::vector<CityDefenseSetups_Forts> refreshForts()
    {
        const RefreshDefenseSetupsParams refresh{.thisShardID = shardID};
        return vectorOf(anna.call(refresh).forts);
    }
    int32_t forumOf(const Visitor& owner) { return city().findUserForum(owner.userID); }
    ApplyMasterDefenseSetupParams planFor(const Visitor& owner, const std::vector<CityDefenseItem>& items)
    {
        ApplyMasterDefenseSetupParams request{.thisShardID = shardID, .buildingID = forumOf(owner)};
        battle::putFortPlan(items, request);
        return request;
    }
    CityDefenseSetups_Forts& fortOf(const Visitor& owner)
    {
        return *battle::findFort(owner.citizen(), shardID, forumOf(owner));
    }
    void damageFort(const Visitor& owner)
    {
        destroyItems(fortOf(owner));
        showForts(world, owner.citizen(), shardID);
    }
};

TEST_F(FortTest, acceptsOnlyCompletePlansFromTheOwner)
{
    ASSERT_GE(refreshForts().size(), 2u) << "forum and barracks";

    std::vector<CityDefenseItem> items = battle::defaultCityPlans();
    items.push_back(battle::makeFortItem(battle::kWallItem, {1, 1}));
    const auto reply = anna.call(planFor(anna, items));
    ASSERT_TRUE(reply.Success) << reply.ErrorCode;
    EXPECT_EQ(fortOf(anna).setupData, battle::writeFortPlan(items));
    EXPECT_EQ(reply.fortSetup->setupData, fortOf(anna).setupData);

    EXPECT_EQ(anna.call(planFor(bruno, items)).ErrorCode,
              toInt(ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__MISSING_SETUP));
    auto incomplete = planFor(anna, items);
    incomplete.types->pop_back();
    EXPECT_EQ(anna.call(incomplete).ErrorCode, toInt(ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__INVALID_COHORTS));
    EXPECT_EQ(fortOf(anna).setupData, battle::writeFortPlan(items));
}

TEST_F(FortTest, aRepairUsesGoodsAndShowsOnTheMap)
{
    refreshForts();
    damageFort(anna);
    const Building forum = *city().getBuildingPtr(forumOf(anna));
    EXPECT_GT(forum.B1_FortDamaged(), 0);
    EXPECT_EQ(anna.call(planFor(anna, battle::defaultCityPlans())).ErrorCode,
              toInt(ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__CANT_CHANGE_DAMAGED));

    auto store = slotOf(anna);
    store.setCommodity(Commodities::Wood, 0);
    const RepairBuildingDefenseSetupParams repair{.thisShardID = shardID, .buildingID = forumOf(anna)};
    EXPECT_EQ(anna.call(repair).ErrorCode, toInt(ERROR_CODE_REPAIR_DEFENSE_SETUP__CANT_AFFORD));
    store.setCommodity(Commodities::Wood, 1000);
    const double coins = anna.citizen().coinBase;
    const auto reply = anna.call(repair);
    ASSERT_TRUE(reply.Success) << reply.ErrorCode;
    EXPECT_LT(store.getCommodity(Commodities::Wood), 1000);
    EXPECT_LT(anna.citizen().coinBase, coins);
    EXPECT_TRUE(fortOf(anna).repairing);
    EXPECT_GT(forum.B5_RepairCompleteTime(), city().gameTick());
    tickUntil(
        world, [this] { return !fortOf(anna).repairing; }, 6h);
    EXPECT_FALSE(battle::isDamaged(fortOf(anna)));
    EXPECT_EQ(forum.B1_FortDamaged(), 0);
}

TEST_F(FortTest, aPlanIsKeptWithABuildingInTheVault)
{
    refreshForts();
    const Building barracks = building(anna, buildingTypes::Barracks);
    std::vector<CityDefenseItem> items = battle::defaultCityPlans();
    items.push_back(battle::makeFortItem(battle::kWallItem, {1, 1}));
    auto ownPlan = planFor(anna, items);
    ownPlan.buildingID = barracks.buildingID;
    ASSERT_TRUE(anna.call(ownPlan).Success);
    anna.citizen().commandPointBase = 1000;
    const IPoint tile = tileOf(barracks);
    const auto takenDown = anna.takeDown(shardID, tile);
    ASSERT_TRUE(takenDown.Success) << takenDown.ErrorCode;
    refreshForts();  // drops the barracks' fort
    const auto placed = anna.place(shardID, buildingTypes::Barracks, tile, takenDown.transientItems->back().ItemID);
    ASSERT_TRUE(placed.Success) << placed.ErrorCode;
    const CityDefenseSetups_Forts* restored = battle::findFort(anna.citizen(), shardID, placed.buildingID);
    ASSERT_TRUE(restored);
    EXPECT_EQ(restored->setupData, battle::writeFortPlan(items));
}

}
