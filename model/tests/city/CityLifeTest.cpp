/*
 * Lets small cities run cycle by cycle and compares stocks, workers, taxes and prestige with
 * numbers worked out by hand. `LivingCity` supplies a forum, a road and a `simulate` that moves
 * the clock before each tick; tests place buildings along the road and read them afterwards.
 * `Building` and `ShardResources` act as handles, so one obtained before the simulation shows the
 * values after it. The tests of production rates and card queues need no road and call the
 * functions concerned directly.
 */
#include "model/city/CityLife.h"

#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/city/PanelValues.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/tests/city/CityFixture.h"

#include <gtest/gtest.h>

using enum buildingTypes;

namespace {

/// A city with a road that passes through the forum and ends at a corner of the road around the city centre. Tests
/// place buildings along it.
struct LivingCity : TestCity {
    LivingCity()
    {
        settle(77, {50, 54}, 1);  // with the smallest forum, for two workers
        // The forum covers x = 50 to 52 in this row and is already placed, so the road leaves
        // these tiles out.
        for (int x = 20; x <= 55; ++x)
            if (x < 50 || x > 52) tile(x, 55).set_type(logicType::Road1);
        // The road was written straight into the tiles, so the house connections are marked as due
        // for a new calculation.
        variables().set_VAR1_HouseConnectionsRecalc(true);
    }
    void simulate(int cycles)
    {
        for (; cycles > 0; --cycles) {
            // The clock has to advance before the tick, as completion times and cards are compared
            // with it.
            ++updateID;
            life.advance(*this, data, kFirstEpoch);
        }
    }
    LayerData data;
    CityLife life;
};

TEST(CityLife, producesOnlyWithWorkerRoadAndRawMaterials)
{
    // The forum's two workers go to the well 20 and the farm 21. The next well gets none, the
    // inactive one asks for none, and the last one has no road.
    LivingCity city;
    const Building well = city.place(Well, {47, 53}, 20);
    const Building farm = city.place(VegFarm, {45, 53}, 21);
    const Building wellWithoutWorker = city.place(Well, {43, 53}, 22);
    Building inactiveWell = city.place(Well, {41, 53}, 23);
    Building wellWithoutRoad = city.place(Well, {10, 10}, 24);
    inactiveWell.set_turnedOn(false);
    city.simulate(10);
    // Ten cycles at 100 thousandths each.
    EXPECT_EQ(well.storedCommodities(), 1000);            // thousandths of a unit
    EXPECT_EQ(farm.storedCommodities(), 0);               // no water in the store
    EXPECT_EQ(wellWithoutWorker.storedCommodities(), 0);  // no worker left
    EXPECT_FALSE(wellWithoutWorker.CountAsWorker());
    EXPECT_EQ(inactiveWell.storedCommodities(), 0);

    ShardResources store = *city.getShardResourcePtr(1);
    store.setCommodity(Commodities::Water, 3);
    city.simulate(10);
    EXPECT_EQ(farm.storedCommodities(), 550);
    // The farm used as much water as it produced: 550 thousandths, so 3 - 0.55 = 2.45 units are
    // left.
    EXPECT_NEAR(store.getCommodity(Commodities::Water), 2.45, 1e-9);

    // Both must be off. If just the farm were, its worker could go to the other well beside the
    // road, and the one without a road would prove nothing.
    for (Building building : {farm, wellWithoutWorker}) building.set_turnedOn(false);
    city.simulate(200);
    // After 20 cycles the well held 2000, and 80 more would fill it. The remaining 120 cycles add
    // nothing.
    EXPECT_EQ(well.storedCommodities(), 10'000);  // full
    EXPECT_TRUE(wellWithoutRoad.CountAsWorker());
    EXPECT_EQ(wellWithoutRoad.storedCommodities(), 0);  // no road
}

/// Slow producers make a thousandth of a unit every few cycles, so small bonuses need several cycles to count.
TEST(CityLife, cardsSpeedUpSlowProducersAsTheirPagesPromise)
{
    const struct {
        buildingTypes type;
        int rank;
        Cards card;
        double factor;
    } cases[] = {{GoldMine, 1, Cards::Gold_Production_Rate_Boost_Level_1, 1.25},
                 {GoldMine, 8, Cards::Gold_Production_Rate_Boost_Level_2, 1.5},
                 {MarbleQuarry, 1, Cards::Marble_Production_Rate_Boost_Level_1, 1.25}};
    for (const auto& [type, rank, card, factor] : cases) {
        TestCity city;
        Building producer = city.place(type, {47, 53}, 20);
        producer.set_buildingUpgradeRank(int16_t(rank));
        constexpr int kHours = 10;
        constexpr int kWithoutCistern = 100;  // percent of a well's output
        int made = 0;
        // Adding up ten hours of single cycles makes the thousandths visible that a slow producer
        // yields just now and then.
        for (int i = 0; i < kHours * GameSettings::kCyclesPerHour; ++i) {
            ++city.updateID;
            made += getProductionOfCycle(city, producer, {&card, 1}, kWithoutCistern, kFirstEpoch).made;
        }
        const buildingResourceValues shown =
            getBuildingProductionValues(city, type, rank, kNoUpgrade, {&card, 1}, kFirstEpoch);
        EXPECT_DOUBLE_EQ(shown.actualProducedPerHourWithCards, shown.baseProducedPerHour * factor) << nameOf(type);
        // The page shows units per hour, the simulation counts thousandths. Rounding may cost one
        // thousandth over the whole ten hours, not one per cycle.
        EXPECT_NEAR(made, shown.actualProducedPerHourWithCards * kHours * Building::kThousandths, 1) << nameOf(type);
    }
}

TEST(CityLife, keepsWorkersInExistingBuildings)
{
    LivingCity city;
    Building first = city.place(Well, {47, 53}, 30);
    Building second = city.place(Well, {45, 53}, 31);
    city.simulate(1);
    // The lower ID must not push out the two wells that already have the forum's two workers.
    Building later = city.place(Well, {43, 53}, 20);  // a reused ID
    city.simulate(1);
    EXPECT_TRUE(first.CountAsWorker() && second.CountAsWorker());
    EXPECT_FALSE(later.CountAsWorker());

    first.set_turnedOn(false);
    // The 15 seconds outlast the next cycle but end within the two after it. Meanwhile the site
    // holds the permit that the first well gave up, so that well comes back too late and stays
    // without a worker.
    later.set_B5_CompletionTime(city.gameTick() + 15s / 1ms);  // a construction site occupies a work permit, too
    city.simulate(1);
    EXPECT_FALSE(later.CountAsWorker());
    first.set_turnedOn(true);
    city.simulate(2);
    EXPECT_TRUE(later.CountAsWorker() && second.CountAsWorker());
    EXPECT_FALSE(first.CountAsWorker());
    // Counts the demand of all three wells, although the forum supplies two workers.
    EXPECT_EQ(countTotalNeededWorkersForPlayer(city, PlayerID(1)), 3);
}

TEST(CityLife, collectsTaxesAndPrestigeFromHouses)
{
    LivingCity city;
    Building house = city.place(House_Hovel_2, {47, 52}, 20);
    // The 100 seconds span ten of the twelve cycles simulated below, so the new level counts for
    // two of them.
    house.set_B5_CompletionTime(city.gameTick() + 100s / 1ms);  // the previous level is still in effect
    city.place(House_Hovel_7, {43, 52}, 21);                    // needs entertainment, and earns 80 % without it
    city.place(House_Hovel_10, {10, 10}, 22);                   // no road
    city.simulate(5);
    EXPECT_EQ(city.getBuildingPtr(21)->B1_NumServicesShort(), 1);
    // The second house would pay 40 and gives 80 % of it, 32. With 10 from the first that makes 42
    // per cycle, or 210 in five cycles. The house without a road adds nothing.
    EXPECT_EQ(city.getBuildingPtr(1)->B4_Stored_Forum_Tax(), 5 * (10 + 32));  // cycles * (first + second house)
    EXPECT_EQ(house.B4_StoredPrestige(), 0);
    EXPECT_EQ(city.getBuildingPtr(22)->B4_StoredPrestige(), 0);
    city.simulate(7);
    EXPECT_EQ(house.B4_StoredPrestige(), 2 * 20) << "of the two cycles since the upgrade";
    // Long enough to reach both limits: even at the earlier 42 per cycle, 6000 cycles would bring
    // 252,000 in taxes.
    city.simulate(6000);
    EXPECT_EQ(house.B4_StoredPrestige(), getPrestigeCapFromIncome(20));
    EXPECT_EQ(city.getBuildingPtr(1)->B4_Stored_Forum_Tax(), 200'000);  // the smallest forum's purse is full
}

TEST(CityCards, followEachOtherInTheirQueue)
{
    TestCity city;
    const auto section = CardCityCentreSections::CityCentre_Court;
    const Cards cards[] = {Cards::CityCentre_Court_Level_1, Cards::CityCentre_Court_Level_2,
                           Cards::CityCentre_Court_Level_3};
    // All three cards get the same end, the present tick, to show that the stored end of a waiting
    // card doesn't matter.
    for (int i = 0; i < 3; ++i)
        setCityInPlayCard(city, section, i,
                          CityInPlayCard{.endTick = city.gameTick(), .cardType = cards[i], .playerID = PlayerID(1)});
    updateCityInPlayCards(city);
    EXPECT_EQ(getCityInPlayCards(city, section).size(), 3u);  // valid until the last moment
    ++city.updateID;
    updateCityInPlayCards(city);
    // When a card ends, the next one gets a fresh 24 hours from the present tick. Its old end has
    // passed as well, so without this renewal the second call would remove it.
    updateCityInPlayCards(city);  // must not end the second card, too
    const std::vector<CityInPlayCard> queue = getCityInPlayCards(city, section);
    ASSERT_EQ(queue.size(), 2u);
    EXPECT_EQ(queue.front().cardType, cards[1]);
    EXPECT_EQ(queue.front().endTick, city.gameTick() + 24h / 1ms);
    EXPECT_EQ(getCityInPlayCardEffect(city, CardCityCentreSections::CityCentre_Park), 1) << "no card there";

    TestCity copy;
    setCityCardsFromByteArray(copy, getCityCardsAsByteArray(city));
    EXPECT_EQ(getCityInPlayCards(copy, section).size(), 2u);
    // An array that is one byte short is rejected as a whole, and the queue read before stays as
    // it is.
    setCityCardsFromByteArray(copy, Bytes(getCityCardsAsByteArray(city).size() - 1));  // ignored
    EXPECT_EQ(getCityInPlayCards(copy, section).size(), 2u);
}

}
