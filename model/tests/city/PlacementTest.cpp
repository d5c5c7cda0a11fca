/*
 * Checks how buildings occupy and leave the map and how build teams work on them. The first tests
 * compare tiles after placing, demolishing and clearing, including the data that ties each ruin
 * tile to its anchor. Another derives positions from the side on which water lies near a forum.
 * The last ones follow construction times, which are ticks of the game clock, through shortening,
 * completion and the release of a team.
 */
#include "model/city/BuildTeams.h"
#include "model/city/Sectors.h"
#include "model/tests/city/CityFixture.h"

#include <gmock/gmock.h>

using enum buildingTypes;

namespace {

TEST(Placement, leavesGrassRuinsOrRawMaterial)
{
    TestCity city;
    city.place(TimberYard, {10, 20}, 20);
    constexpr int kRank = 3;
    deleteBuildingLogic(city, {10, 20}, 2, TimberYard, Remains::Ruin, PlayerID::Nobody, kRank);
    const struct {
        int x;
        int y;
        logicType type;
        // The anchor is the lower left tile, {10, 21}. The upper row is one row away from it and
        // gets 101, the tile to its right 100. The anchor itself stores the size 2 as 102.
        int data;  // 100 + the rows down to the anchor; at the anchor 100 + the size of the ruin
    } ruin[] = {{10, 20, logicType::Ruin, 101},
                {11, 20, logicType::Ruin, 101},
                {10, 21, logicType::RuinAnchor, 102},
                {11, 21, logicType::Ruin, 100}};
    for (const auto& [x, y, type, data] : ruin) {
        EXPECT_EQ(city.tile(x, y).type(), type) << x << ' ' << y;
        EXPECT_EQ(city.tile(x, y).data(), data) << x << ' ' << y;
        EXPECT_EQ(city.tile(x, y).building(), 0);
    }
    // The ruin remembers what stood there and at which level, although its tiles no longer name a
    // building.
    const TileMemory memory = decodeMemoryLayer(city.tile(11, 20).memory());
    EXPECT_EQ(memory.value, toInt(TimberYard));
    EXPECT_EQ(memory.buildingLevel, kRank);

    // Called with the upper right tile on purpose: the anchor is found from any part through the
    // stored rows, and then the whole ruin is cleared.
    removeRuins(city, {11, 20});
    for (const auto& [x, y, type, data] : ruin) EXPECT_EQ(city.tile(x, y).type(), logicType::Grass);

    city.tile(30, 30).set_type(logicType::RuinAnchor);
    // Stands for a damaged value. A size of 13 is refused, so the tile stays as it is and its
    // neighbours aren't cleared by mistake.
    city.tile(30, 30).set_data(kWoodRubble + 13);  // larger than any ruin
    removeRuins(city, {30, 30});
    EXPECT_EQ(city.tile(30, 30).type(), logicType::RuinAnchor);

    city.place(Production_Marble, {40, 40}, 21);
    // A ruin is asked for, but under a marble production the raw material comes back, or nothing
    // could be produced there again.
    deleteBuildingLogic(city, {40, 40}, 2, Production_Marble, Remains::Ruin);
    EXPECT_EQ(city.tile(41, 41).type(), logicType::Marble);
}

TEST(Placement, coversEveryTileOfALargeBuilding)
{
    TestCity city;
    city.place(CircusMaximum, {60, 60}, 22);  // 9 tiles wide, 18 high
    // The farthest row is 60 + 18 - 1 = 77, and the farthest column, checked next, is 60 + 9 - 1 =
    // 68.
    EXPECT_EQ(city.tile(60, 77).type(), logicType::Building);
    EXPECT_EQ(city.tile(68, 60).building(), 22);
}

/// Positions beside a forum are given for the south-east quarter and rotated for the others.
TEST(Placement, dependsOnTheForumsQuarter)
{
    // The forum's centre is {101, 101}. SE adds the distance as it is and gives {106, 102}; NW
    // subtracts it, {96, 100}. SW turns {5, 1} into {-1, 5}, NE into {1, -5}. Without water nearby
    // the centre itself is the answer.
    const IPoint kDistance(5, 1);
    const struct {
        // The forum covers 100 to 102 on both axes, so -6 and 8 are equally far from its edges,
        // six tiles each.
        int waterX;  // from the forum
        int waterY;
        Dircs sector;  // the quarter, known by the water beside it
        IPoint tile;   // at `kDistance` from the forum's centre
        // The position is one corner of the well, and which one depends on the rotation. The
        // topmost tile has the lowest x and y of the well, so it may lie one tile before the
        // position: {106, 101} for {106, 102}.
        IPoint top;    // topmost tile of a well there, as seen on the screen
    } cases[] = {
        {-6, 1, Dircs::SE, {106, 102}, {106, 101}},    {8, 1, Dircs::NW, {96, 100}, {95, 100}},
        {1, -6, Dircs::SW, {100, 106}, {100, 106}},    {1, 8, Dircs::NE, {102, 96}, {101, 95}},
        {20, 20, Dircs::None, {101, 101}, {101, 101}},
    };
    for (const auto& [waterX, waterY, sector, tile, top] : cases) {
        // A new city for each case, so that the river tile of the previous one can't decide the
        // quarter.
        TestCity city;
        city.tile(100 + waterX, 100 + waterY).set_type(logicType::River);
        const Building forum = city.place(Forum, {100, 100}, 1);
        EXPECT_EQ(FindForumSector(city, forum), sector);
        EXPECT_EQ(GetMapPosRelativeToForum(city, forum, kDistance), tile) << nameOf(sector);
        EXPECT_EQ(GetBuildingTopTileRelativeToForum(city, forum, kDistance, Well), top) << nameOf(sector);
    }
}

TEST(BuildTeams, areAssignedReleasedAndSpedUp)
{
    TestCity city;
    const ShardResources slot = *city.getShardResourcePtr(1);
    const int64_t now = city.gameTick();
    // Seven sites occupy all the teams, so the eighth request below is refused.
    for (int id = 20; id < 27; ++id) {
        city.place(Well, {10 + 2 * id, 20}, id).set_B5_CompletionTime(now + 1min / 1ms);
        EXPECT_TRUE(useBuildTeam(city, slot, id));
    }
    EXPECT_EQ(countActiveBuildTeams(city, slot), 7);
    EXPECT_FALSE(useBuildTeam(city, slot, 30));

    const auto shorten = [&city](PlayerID player, int seconds, int siteID) {
        return completeSomePlayerBuildingConstructionTime(city, player, seconds, siteID);
    };
    // The IDs of the shortened sites are returned. 60 - 20 leaves 40 seconds for this one.
    EXPECT_THAT(shorten(PlayerID(1), 20, 22), testing::ElementsAre(22));
    EXPECT_EQ(city.getBuildingPtr(22)->B5_CompletionTime(), now + 40s / 1ms);
    // Site 22 belongs to player 1, so another player can't shorten it even by naming it.
    EXPECT_THAT(shorten(PlayerID(2), 20, 22), testing::IsEmpty());
    EXPECT_EQ(shorten(PlayerID(1), 45, kAllSites).size(), 7u);
    // The well's time, 60 - 20 - 45 seconds, is over. The end of such a construction is set to the cycle before.
    EXPECT_EQ(city.getBuildingPtr(22)->B5_CompletionTime(), now - GameSettings::fullSimCyclePeriod);
    EXPECT_EQ(countActiveBuildTeams(city, slot), 6) << "the twice shortened well is complete";
    EXPECT_TRUE(useBuildTeam(city, slot, 30));
    // Sites 20, 21 and 22 took teams 0, 1 and 2. The completed 22 gave up team 2, which now works
    // on 30.
    EXPECT_EQ(slot.BuildTeam(2), 30);
}

TEST(BuildTeams, areFasterWithACardButNotInTowns)
{
    // The water card is there to show that cards for other purposes don't speed up construction.
    const Cards cards[] = {Cards::Water_Production_Rate_Boost_Level_1, Cards::Building_Construction_Speed_Boost_Level_1,
                           Cards::Building_Construction_Speed_Boost_Level_5};
    TestCity city;
    TestCity town(ShardType::RESOURCE_Wood);
    EXPECT_EQ(getBuildingUpgradeTimeInSeconds(city, city.place(Well, {10, 10}, 20), {}, kFirstEpoch), 60);
    // The boost of the cards divides the time by 1.5: 60 / 1.5 = 40 seconds. In the town below the
    // same cards leave it at 60.
    EXPECT_EQ(getBuildingUpgradeTimeInSeconds(city, city.place(Well, {10, 10}, 20), cards, kFirstEpoch), 40);
    EXPECT_EQ(getBuildingUpgradeTimeInSeconds(town, town.place(Well, {10, 10}, 20), cards, kFirstEpoch), 60);
    EXPECT_EQ(getBuildingUpgradeTimeInSeconds(city, city.place(Forum, {20, 10}, 1), {}, kFirstEpoch), 300);
    EXPECT_EQ(getBuildingUpgradeTimeInSeconds(city, city.place(House_Hovel_10, {30, 10}, 21), {}, kFirstEpoch), 1800);
}

}
