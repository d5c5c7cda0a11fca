/*
 * Builds small cities in memory and compares the services, income and production that the model
 * computes for them with numbers worked out by hand. A test places buildings under fixed IDs,
 * changes their fields through the objects it gets back and then calls the calculations, which
 * read the city's current state. Service layers differ: they keep the result of their last
 * generation, so they have to be generated again after a change before a level is read.
 */
#include "model/city/CityValues.h"
#include "model/city/PanelValues.h"
#include "model/city/ServiceLayers.h"
#include "model/rules/Buildings.h"
#include "model/tests/city/CityFixture.h"

#include <gmock/gmock.h>

using enum buildingTypes;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Goods = Commodities;

/// A city with a forum, whose owner has researched some services.
struct ServiceCity : TestCity {
    ServiceCity()
    {
        // Buildings placed without an owner belong to player 1, whose research is set below.
        place(Forum, {20, 20}, 1);
        ShardResources owner = *getShardResourcePtr(1);
        owner.set_SR1_Taverna_Range(1);  // a range of three tiles
        owner.set_SR1_Taverna_Amount_Supplied(20);
        owner.set_SR1_Garden_Amount_Supplied(4);
    }
    // The base class doesn't know this member, so place() can't refresh it. A test has to call
    // generateServiceLayer() itself.
    ServiceLayers layers;
};

TEST(Services, reachTilesInADiscAndWholeHouses)
{
    ServiceCity city;
    city.place(Taverna, {40, 40}, 20);
    city.place(House, {44, 44}, 21);  // both are one tile out of range
    city.place(House, {45, 40}, 22);
    city.place(Taverna, {60, 60}, 23).set_turnedOn(false);
    city.layers.generateServiceLayer(city);

    // The range isn't counted from the tavern's first tile: column 44 is four past 40, yet a range
    // of three covers it. Column 45 is the first one left out.
    EXPECT_EQ(city.layers.getLevel(Goods::Entertainment, {44, 41}), 20);
    EXPECT_EQ(city.layers.getLevel(Goods::Entertainment, {45, 41}), 0);
    // A tavern that is switched off doesn't even supply its own tile.
    EXPECT_EQ(city.layers.getLevel(Goods::Entertainment, {60, 60}), 0);
    EXPECT_EQ(city.layers.getLevel(Goods::Religion, {44, 41}), 0);

    const HousesOfService houses = calcHousesForService(city, Taverna, PlayerID(1), {40, 40});
    EXPECT_THAT(houses.houseIDs, IsEmpty());
    EXPECT_THAT(houses.outOfRangeHouseIDs, testing::UnorderedElementsAre(21, 22));
    EXPECT_THAT(calcServicesSupplyingHouse(city, *city.getBuildingPtr(22)).outOfRangeServiceBuildingIDs,
                ElementsAre(20));

    // The new tavern reaches only some tiles of house 21, but counts once for all of them.
    city.place(Taverna, {41, 42}, 24);
    // Generating this one layer is enough, as only a tavern was added.
    city.layers.generateServiceLayer(city, Goods::Entertainment);
    // Column 46 is out of the first tavern's reach, so the 20 comes from the new one alone. Tile
    // {42, 42} lies in both ranges and gets 20 + 20.
    EXPECT_EQ(city.layers.getLevel(Goods::Entertainment, {46, 46}), 20);
    EXPECT_EQ(city.layers.getLevel(Goods::Entertainment, {42, 42}), 40);
    EXPECT_EQ(city.layers.getBasicServiceLevelForBuilding(*city.getBuildingPtr(21), Goods::Entertainment), 20);
    EXPECT_THAT(calcServicesSupplyingHouse(city, *city.getBuildingPtr(21)).buildingIDs, ElementsAre(24));
}

TEST(Services, areMissingInHousesThatGetNoneOrNeedMore)
{
    ServiceCity city;
    city.place(Taverna, {40, 40}, 20);
    city.place(House, {40, 42}, 21);
    city.place(House_palace_1, {42, 40}, 22);
    city.place(House, {60, 60}, 23);
    city.place(House, {64, 60}, 24, PlayerID(2));
    city.place(House, {80, 80}, 25);
    city.place(Taverna, {80, 82}, 26).set_CountAsWorker(false);  // will supply house 25 as soon as it has a worker
    // House 22 gets 20 from the tavern beside it, but a palace needs more; house 23 gets nothing.
    // House 24 is left out because of its owner, house 25 because tavern 26 counts even without a
    // worker. No layer has to be generated first.
    EXPECT_THAT(findHousesInNeed(city, Goods::Entertainment, PlayerID(1)), ElementsAre(22, 23));
    // Wood isn't a service, so no house can lack it.
    EXPECT_THAT(findHousesInNeed(city, Goods::Wood, PlayerID(1)), IsEmpty());
}

TEST(Services, areRaisedByTheCityCentre)
{
    ServiceCity city;
    constexpr int kParkID = 31;
    const Building court = city.place(Court, {80, 80}, 30);
    Building park = city.place(Park, {90, 80}, kParkID);
    // In percent for each service, from entertainment to justice. The park raises the sixth, the court the last.
    EXPECT_THAT(getCityCentreBuildValues(city), ElementsAre(100, 100, 100, 100, 100, 101, 100, 120));
    // The ID makes the park count as one rank higher than it is, which turns 101 into 102.
    EXPECT_THAT(getCityCentreBuildValues(city, kParkID), ElementsAre(100, 100, 100, 100, 100, 102, 100, 120))
        << "after an upgrade of the park";
    EXPECT_EQ(getCityCentreInfo(city, court).thisProductionBoost, 20);
    // At rank 0 the park adds nothing, so the sixth value falls back to 100.
    park.set_buildingUpgradeRank(0);
    EXPECT_THAT(getCityCentreBuildValues(city), ElementsAre(100, 100, 100, 100, 100, 100, 100, 120));

    city.place(Taverna, {40, 40}, 20);
    const Building house = city.place(House_Hovel_8, {40, 42}, 21);  // needs entertainment
    city.layers.generateServiceLayer(city);
    std::array<int, kNumServiceLayers> percents;
    // 101 % of the tavern's 20 is 20.2. Rounding to the nearest number would give 20, so the 21
    // below shows that levels are rounded up.
    percents.fill(101);
    const HouseServicesInfo info = city.layers.getCurrentServiceLevelsForHouse(house, percents);
    constexpr size_t kEntertainment = layerOf(Commodities::Entertainment);
    EXPECT_EQ(info.level[kEntertainment], 21) << "20 from the tavern, raised and rounded up";
    EXPECT_GT(info.neededLevel[kEntertainment], 0);
    EXPECT_THAT(info.missingServices, IsEmpty());

    const ServiceValues garden = getOtherPlayerServiceValues(city, city.place(Gardens_Medium_1, {10, 10}, 40));
    EXPECT_EQ(garden.baseSuppliedAmount, 8) << "a medium garden supplies twice as much as a small one";
}

TEST(CityValues, sumUpHousesWithIncome)
{
    TestCity city;
    const PlayerID player{1};
    Building paying = city.place(House_Hovel_11, {10, 10}, 20);
    Building cutOff = city.place(House_Hovel_11, {20, 10}, 21);
    Building poor = city.place(House_Hovel_11, {30, 10}, 22);
    // This house has a road as well, so its owner is the only reason that keeps it out of player
    // 1's sums.
    city.place(House_Hovel_11, {40, 10}, 23, PlayerID(2)).set_B1_GotRoadRoute(true);
    for (Building house : {paying, cutOff, poor}) house.set_B1_GotRoadRoute(true);
    // Without a road it still counts as a house but earns nothing. The sums are therefore those of
    // 1 + 0.8 = 1.8 houses.
    cutOff.set_B1_GotRoadRoute(false);
    poor.set_B1_NumServicesShort(1);

    EXPECT_EQ(countHouses(city, player), 3);
    // The house that lacks a service earns 80 %.
    EXPECT_DOUBLE_EQ(getTotalCoinPerHour(city, player), 21.6 * 1.8);      // 0.06 in ten seconds
    EXPECT_DOUBLE_EQ(getTotalPrestigePerHour(city, player), 25.2 * 1.8);  // 0.07 in ten seconds
    // A house holds eight hours of its prestige: 25.2 * 8 = 201.6, and 80 % of that is 161.28. The
    // sum of 362.88 becomes 362.
    EXPECT_DOUBLE_EQ(getTotalHousePrestigeCapacity(city, player), 362);   // 201.6 + 161.28, rounded down
}

TEST(CityValues, calculateProduction)
{
    TestCity city;
    // Rank 51 has to give the same values as rank 50, and a building that produces no goods gives
    // zeros.
    const struct {
        buildingTypes type;
        int rank;
        double perHour;
        int capacity;
    } cases[] = {{Well, 1, 36, 10},
                 {GoldMine, 5, 0.09, 1},
                 {TimberYard, 50, 1800, 2000},
                 {TimberYard, 51, 1800, 2000},
                 {Taverna, 1, 0, 0}};
    for (const auto& [type, rank, perHour, capacity] : cases) {
        const buildingResourceValues values =
            getBuildingProductionValues(city, type, rank, kNoUpgrade, {}, kFirstEpoch);
        EXPECT_DOUBLE_EQ(values.baseProducedPerHour, perHour) << nameOf(type);
        EXPECT_EQ(values.baseCapacity, capacity) << nameOf(type);
    }

    // The cistern raises output and capacity by 30 %, the card doubles both.
    city.place(Cistern, {80, 80}, 20).set_buildingUpgradeRank(6);
    const Cards cards[] = {Cards::Water_Production_Rate_Boost_Level_1};
    const buildingResourceValues well = getBuildingProductionValues(city, Well, 1, kNoUpgrade, cards, kFirstEpoch);
    EXPECT_EQ(well.bonus, 30);
    // The card multiplies the output already raised: 36 * 1.3 * 2 = 93.6. Adding the percentages
    // would give 36 * 2.3 = 82.8. The capacity goes from 10 over 13 to 26 in the same way.
    EXPECT_DOUBLE_EQ(well.actualProducedPerHourWithCardsAndBonus, 93.6);
    EXPECT_EQ(well.baseCapacityWithBonus, 13);
    EXPECT_EQ(well.actualCapacityWithCardsAndBonus, 26);
}

TEST(Production, anHoursGoodsComeFromWorkshopsThatWork)
{
    TestCity city;
    // Calculates anew on each call, so an expectation sees the changes made just before it.
    const auto waterPerHour = [&] { return CountComProducedPerHour(city, PlayerID(1), Goods::Water, {}, kFirstEpoch); };
    // A well is two tiles wide, so it fills rows 10 and 11 and touches the forum in row 12. This
    // contact replaces a road.
    const int rowBesideForum = 12 - getBuildingSize(Well);
    city.place(Well, {10, rowBesideForum}, 21);
    EXPECT_EQ(waterPerHour(), 0) << "the player has no forum here";
    city.place(Forum, {10, 12}, 1);
    constexpr double kOutputOfWell = 36;
    EXPECT_DOUBLE_EQ(waterPerHour(), kOutputOfWell);
    city.place(Well, {30, 12}, 22);
    EXPECT_DOUBLE_EQ(waterPerHour(), kOutputOfWell) << "no road leads to the second well";
    Building well = *city.getBuildingPtr(21);
    well.set_buildingUpgradeRank(2);
    // The time is in milliseconds, so one minute adds 60'000. While it lies ahead, the well
    // produces as before, although its rank is already 2.
    well.set_B5_CompletionTime(city.gameTick() + 1min / 1ms);
    EXPECT_DOUBLE_EQ(waterPerHour(), kOutputOfWell) << "its upgrade isn't finished yet";
    well.set_B5_CompletionTime(0);
    EXPECT_GT(waterPerHour(), kOutputOfWell);
    well.set_turnedOn(false);
    EXPECT_EQ(waterPerHour(), 0);
}

}
