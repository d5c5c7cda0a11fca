/*
 * Covers the goods of a harbour on their way through wharves, merchants and docks. Wharves store
 * goods in tenths of a unit, whereas trade and exports are given in units, so the tests convert
 * with `kTenthsPerUnit`. Merchants act while the clock runs, and docks send a queue of goods
 * whenever the time of the next ship has come. Docks are numbered from 1, but their variables are
 * indexed from 0.
 */
#include "model/city/Docks.h"
#include "model/city/Merchants.h"
#include "model/city/Wharves.h"
#include "model/rules/TradeRules.h"
#include "model/tests/city/CityFixture.h"

#include <gmock/gmock.h>

using enum buildingTypes;

namespace {

using Goods = Commodities;

TEST(Wharves, fillFromTheFirstOn)
{
    TestCity city;
    constexpr int kSecondID = 21;
    // Each has room for 20 tenths of gold.
    const Building first = city.place(Wharf_Gold, {66, 58}, 20);
    const Building second = city.place(Wharf_Gold, {68, 58}, kSecondID);
    const struct {
        int change;
        int inFirst;
        int inSecond;
    } cases[] = {{25, 20, 5}, {-10, 15, 0}, {100, 20, 20}, {-1000, 0, 0}};
    // The rows build on each other. 25 fills the first wharf and puts 5 into the second; taking 10
    // empties the second and then takes 5 from the first. Of the next 100 just 25 fit, and the
    // rest is dropped. Taking too much ends at zero, not below.
    for (const auto& [change, inFirst, inSecond] : cases) {
        if (change > 0) distributeWharfGoods(city, Goods::Gold, change);
        else takeWharfGoods(city, Goods::Gold, -change);
        EXPECT_EQ(first.storedCommodities(), inFirst) << change;
        EXPECT_EQ(second.storedCommodities(), inSecond) << change;
    }
    // Two wharves of 20 tenths hold 40 tenths, which are 4 units.
    EXPECT_EQ(getWharfCapacity(city, Goods::Gold), 4) << "units";
    // The upgraded second wharf would hold 40 tenths, so both together hold 60, or 6 units.
    // Nothing is built by asking.
    EXPECT_EQ(getWharfCapacity(city, Goods::Gold, kSecondID), 6) << "after an upgrade of the second wharf";
    EXPECT_EQ(getWharfStock(city, Goods::Medicine), 0);
    EXPECT_THAT(getWharfCommodityScrollOrder(city, Goods::nothing), testing::ElementsAre(Goods::Gold));
}

TEST(Merchants, tradeOnceAnHour)
{
    TestCity city;
    const Building fish = city.place(Wharf_Fish, {66, 58}, 20, PlayerID::Nobody);
    Building wood = city.place(Wharf_Wood, {68, 58}, 21);
    Building wine = city.place(Wharf_Wine, {70, 58}, 22);
    for (Building wharf : {fish, wood, wine}) wharf.set_buildingUpgradeRank(10);
    // Full, half full and empty wharves are the three cases that merchants distinguish.
    wood.set_storedCommodities(getWharfCapacity(Wharf_Wood, 10));
    wine.set_storedCommodities(getWharfCapacity(Wharf_Wine, 10) / 2);
    // Remembered before the first trade, since the handles show the changed stock afterwards.
    const int full = wood.storedCommodities();
    const int medium = wine.storedCommodities();
    const auto wait = [&](int cycles) {
        while (cycles-- > 0) {
            ++city.updateID;
            simulateMerchants(city);
        }
    };
    // The ten extra cycles take the clock past the first deal but not as far as a second one, so
    // exactly one cargo has moved.
    wait(GameSettings::kCyclesPerHour + 10);
    EXPECT_EQ(fish.storedCommodities(), getCargoSizes(Goods::Fish) * kTenthsPerUnit)
        << "merchants deliver missing goods";
    EXPECT_EQ(wood.storedCommodities(), full - getCargoSizes(Goods::Wood) * kTenthsPerUnit)
        << "merchants buy surplus goods";
    EXPECT_NE(city.variables().VAR5_Dock_ExportLastTime(getDockTarget(wood) - 1), 0)
        << "the departing ship is displayed";
    // In the long run trade comes to rest: deliveries lift the fish to between a quarter and half
    // of the capacity, and purchases leave at least half of the wood.
    wait(100 * GameSettings::kCyclesPerHour);
    EXPECT_GE(fish.storedCommodities(), getWharfCapacity(Wharf_Fish, 10) / 4);
    EXPECT_LE(fish.storedCommodities(), getWharfCapacity(Wharf_Fish, 10) / 2);
    EXPECT_GE(wood.storedCommodities(), full / 2);
    EXPECT_EQ(wine.storedCommodities(), medium) << "merchants ignore medium amounts";
}

TEST(Wharves, unlockInPairsAsTheyAreUsed)
{
    TestCity city;
    std::vector<Building> row;
    // Two wharves share each x, one at y = 58 and one at 60: index 3 gets 66 + 3 / 2 * 2 = 68 and
    // y = 60.
    for (int index = 0; index < 12; ++index)
        row.push_back(city.place(Wharf_Empty, {66 + index / 2 * 2, index % 2 ? 60 : 58}, 20 + index));
    const auto numUnlocked = [&] {
        return std::ranges::count_if(row, [&](const Building& wharf) { return isWharfUnlocked(city, wharf); });
    };
    const struct {
        int used;
        int unlocked;
    } cases[] = {{0, 2}, {1, 4}, {2, 4}, {3, 6}, {8, 10}, {9, 12}, {12, 12}};
    for (const auto& [used, unlocked] : cases) {
        // Just this one wharf is put to use, so at 8 the wharves 4 to 7 are still empty. The
        // position of the last used wharf decides, not their number: it is rounded up to a full
        // pair, and one more pair is unlocked. 9 gives 10 + 2 = 12, and 12 is the limit.
        if (used > 0) row[used - 1].set_Type(Wharf_Wood);
        EXPECT_EQ(numUnlocked(), unlocked) << used;
    }
}

TEST(Docks, sendQueuedGoodsInOrder)
{
    TestCity city;
    constexpr int kDockID = 20;
    constexpr int kWharfID = 21;
    constexpr int kNorthEast = 2;  // the dock's number among the four docks
    const Building dock = city.place(Docks, {96, 58}, kDockID);
    city.place(Wharf_Wood, {94, 58}, kWharfID).set_storedCommodities(200 * kTenthsPerUnit);
    city.settle(77, {20, 20}, 1).set_SR80_Username("Livia");
    EXPECT_EQ(getDockTarget(dock), kNorthEast);
    EXPECT_EQ(canDoDockExport(city, kDockID, Goods::Stone, 1), "None of this commodity in wharfs");
    EXPECT_EQ(canDoDockExport(city, kWharfID, Goods::Wood, 1), "Building is not a dock");
    EXPECT_EQ(canDoDockExport(city, kDockID, Goods::Wood, 201), "Tried to send more than possible at a time");
    // An empty text means that the export is allowed. 200 units are both the whole stock and the
    // most that may be sent at a time.
    EXPECT_EQ(canDoDockExport(city, kDockID, Goods::Wood, 200), "");
    // Returns the place in the queue, counted from 0. It takes the only slot this dock has at its
    // level, hence the refusal that follows.
    EXPECT_EQ(addDockExport(city, kNorthEast, {Goods::Wood, 2, PlayerID(1)}), 0);
    EXPECT_EQ(canDoDockExport(city, kDockID, Goods::Wood, 200), "No free export slot at this dock");
    EXPECT_EQ(getUIDockExportSlots(city, dock).front().userName, "Livia");
    // `addDockExport` ignores the limit of the dock's level, and the queue has room for ten.
    EXPECT_EQ(addDockExport(city, kNorthEast, {Goods::Fish, 1, PlayerID(1)}), 1);

    // One tick ahead of the clock is enough to hold the ship back.
    setDockExportNextTime(city, kNorthEast, city.gameTick() + 1);
    EXPECT_TRUE(manageDockExports(city).empty()) << "the next ship isn't due yet";

    TestCity copy;
    constexpr int64_t kPast = 5000;  // the next ship is due
    // The wood has left already. It stays first in the queue until the next ship departs, here with the fish.
    setDockExportSlotsData(copy, kNorthEast, getDockExportSlotsData(city, kNorthEast), kPast);
    EXPECT_EQ(getDockExportNextTime(copy, kNorthEast), kPast);
    // The departing ship clears the wood, which was sent earlier, and takes the fish.
    EXPECT_EQ(manageDockExports(copy).front().goods.commodity, Goods::Fish);
    EXPECT_EQ(copy.variables().VAR1_DockShipmentOut(kNorthEast - 1), Goods::Fish);
    EXPECT_EQ(getDockExportNextTime(copy, kNorthEast), copy.gameTick() + 180min / 1ms);
    EXPECT_TRUE(manageDockExports(copy).empty()) << "the next ship isn't due yet";
    // A ship is due as soon as its time equals the clock. As the queue holds nothing more to send,
    // the time is reset to 0 and no further ship is planned.
    setDockExportNextTime(copy, kNorthEast, copy.gameTick());
    EXPECT_TRUE(manageDockExports(copy).empty()) << "no goods are waiting";
    EXPECT_EQ(getDockExportNextTime(copy, kNorthEast), 0);
    EXPECT_EQ(completeDockExport(copy, kNorthEast).commodity, Goods::nothing);
}

}
