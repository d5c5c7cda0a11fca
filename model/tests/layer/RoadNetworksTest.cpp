#include "model/layer/RoadNetworks.h"

#include "model/tests/city/CityFixture.h"

#include <gtest/gtest.h>

using enum buildingTypes;

namespace {

constexpr int kForum = 1;
constexpr int kWell = 20;
constexpr int kHouse = 21;
constexpr int kHouseWithoutRoad = 22;
constexpr int kNeighboursWell = 23;

struct RoadCity : TestCity {
    RoadCity()
    {
        // A road leads east from the forum to a well and a house. Another house has no road.
        place(Forum, {50, 60}, kForum);
        place(Well, {58, 59}, kWell);
        place(House, {60, 62}, kHouse);
        place(House, {70, 70}, kHouseWithoutRoad);
        for (int x = 53; x <= 60; ++x) tile(x, 61).set_type(logicType::Road1);
    }
    LayerData data;
};

TEST(RoadNetworks, connectBuildingsToTheForum)
{
    RoadCity city;
    const PlayerID player{1};
    const BuildingSet connected = calcConnectedProductionBuildings(city.data, city, *city.getBuildingPtr(kForum));
    EXPECT_TRUE(connected[kWell]);
    EXPECT_TRUE(connected[kHouse]);
    EXPECT_FALSE(connected[kHouseWithoutRoad]);

    EXPECT_TRUE(spreadHouseToForumViaRoad(city.data, city, House, {60, 62}, player));
    EXPECT_TRUE(spreadHouseToForumViaRoad(city.data, city, House, {50, 57}, player));   // beside the forum
    EXPECT_FALSE(spreadHouseToForumViaRoad(city.data, city, House, {50, 56}, player));  // one row of grass between
    EXPECT_FALSE(spreadHouseToForumViaRoad(city.data, city, House, {60, 62}, PlayerID(2)));
    EXPECT_TRUE(spreadRoadMovement(city.data, city, {53, 61}, {60, 61}, 7));  // at most seven steps
    EXPECT_FALSE(spreadRoadMovement(city.data, city, {53, 61}, {60, 61}, 6));
    // The well is two tiles wide and lies along the road.
    EXPECT_EQ(getBuildingRoadStartsForWalkers(city, {58, 59}, /*size=*/2).size(), 2u);
}

TEST(RoadNetworks, calculateThePriceOfATransport)
{
    RoadCity city;
    city.place(Well, {55, 62}, kNeighboursWell, PlayerID(2));
    const Building forum = *city.getBuildingPtr(kForum);
    const Building well = *city.getBuildingPtr(kWell);
    const Building neighboursWell = *city.getBuildingPtr(kNeighboursWell);
    const Building farHouse = *city.getBuildingPtr(kHouseWithoutRoad);
    EXPECT_EQ(calcCommandPointCost(city.data, city, forum, well, 0), 1);
    EXPECT_EQ(calcCommandPointCost(city.data, city, forum, neighboursWell, 0), 10);
    EXPECT_EQ(calcCommandPointCost(city.data, city, forum, neighboursWell, /*cpReduction=*/9), 2)
        << "the lowest price of other players' goods";
    EXPECT_EQ(calcCommandPointCost(city.data, city, forum, farHouse, 0), CALCCOMMANDPOINTCOST_error_no_route);
    EXPECT_EQ(calcCommandPointCost(city.data, city, well, forum, 0), CALCCOMMANDPOINTCOST_error_no_route)
        << "transports only start at a forum";
    EXPECT_EQ(calcCommandPointCost(city.data, city, forum, *city.getBuildingPtr(99), 0),
              CALCCOMMANDPOINTCOST_error_no_building);
}

TEST(RoadNetworks, updateTheConnectionOfHouses)
{
    RoadCity city;
    city.tile(55, 55).set_type(logicType::Road1);  // a corner of the road around the city centre
    for (int y = 56; y <= 61; ++y) city.tile(55, y).set_type(logicType::Road1);
    rebuildHouseConnections(city.data, city);
    EXPECT_FALSE(city.getBuildingPtr(kHouse)->B1_GotRoadRoute());  // an update wasn't requested
    city.variables().set_VAR1_HouseConnectionsRecalc(true);
    rebuildHouseConnections(city.data, city);
    EXPECT_TRUE(city.getBuildingPtr(kHouse)->B1_GotRoadRoute());
    EXPECT_FALSE(city.getBuildingPtr(kHouseWithoutRoad)->B1_GotRoadRoute());
}

TEST(RoadNetworks, protectTheForumsRoads)
{
    const struct {
        int x;
        int y;
        bool isRome;
        bool isDeletable;
    } cases[] = {
        {108, 44, false, false},   // the road from the city centre to an eastern forum
        {111, 44, false, true},    // beyond the end of this road
        {108, 44, true, true},     // Rome has no forum there
        {81, 109, true, false},    // but one in the south
        {141, 107, false, false},  // the road to a southern forum
        {20, 54, false, false},    // the road to a northern forum
        {51, 20, false, true},     // no forum in the west is that far north
        {51, 0, true, true},       // at the edge of Rome's map
    };
    for (const auto& [x, y, isRome, isDeletable] : cases)
        EXPECT_EQ(isRoadTileDeletable({x, y}, isRome), isDeletable) << x << ' ' << y << isRome;
}

}
