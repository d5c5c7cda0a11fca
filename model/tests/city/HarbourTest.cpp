#include "model/city/CityHistory.h"
#include "model/city/Council.h"
#include "model/city/Docks.h"
#include "model/city/Glory.h"
#include "model/city/Merchants.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/rules/TradeRules.h"
#include "model/tests/city/CityFixture.h"

#include <gmock/gmock.h>

#include <limits>

namespace {

using enum buildingTypes;
using Goods = Commodities;
using testing::ElementsAre;

TEST(Wharves, fillFromTheFirstOn)
{
    TestCity city;
    constexpr int kSecondID = 21;
    // Each has room for 20 tenths of gold.
    const Building first = city.place(Wharf_Gold, 66, 58, 20);
    const Building second = city.place(Wharf_Gold, 68, 58, kSecondID);
    const struct {
        int change;
        int inFirst;
        int inSecond;
    } cases[] = {{25, 20, 5}, {-10, 15, 0}, {100, 20, 20}, {-1000, 0, 0}};
    for (const auto& [change, inFirst, inSecond] : cases) {
        if (change > 0) distributeWharfGoods(city, Goods::Gold, change);
        else takeWharfGoods(city, Goods::Gold, -change);
        EXPECT_EQ(first.storedCommodities(), inFirst) << change;
        EXPECT_EQ(second.storedCommodities(), inSecond) << change;
    }
    EXPECT_EQ(getWharfCapacity(city, Goods::Gold), 4) << "units";
    EXPECT_EQ(getWharfCapacity(city, Goods::Gold, kSecondID), 6) << "after an upgrade of the second wharf";
    EXPECT_EQ(getWharfLevel(city, Goods::Medicine), 0);
    EXPECT_THAT(getWharfCommodityScrollOrder(city, Goods::nothing), ElementsAre(Goods::Gold));
}

TEST(Merchants, tradeOnceAnHour)
{
    constexpr int kHour = GameSettings::kCyclesPerHour;
    TestCity city;
    const Building fish = city.place(Wharf_Fish, 66, 58, 20, PlayerID::Nobody);
    Building wood = city.place(Wharf_Wood, 68, 58, 21);
    Building wine = city.place(Wharf_Wine, 70, 58, 22);
    for (Building wharf : {fish, wood, wine}) wharf.set_buildingUpgradeRank(10);
    wood.set_storedCommodities(getWharfCapacity(Wharf_Wood, 10));
    wine.set_storedCommodities(getWharfCapacity(Wharf_Wine, 10) / 2);
    const int full = wood.storedCommodities();
    const int medium = wine.storedCommodities();
    const auto wait = [&](int cycles) {
        while (cycles-- > 0) {
            ++city.updateID;
            simulateMerchants(city);
        }
    };
    wait(kHour + 10);
    EXPECT_EQ(fish.storedCommodities(), getCargoSizes(Goods::Fish) * Building::kTenths)
        << "merchants deliver missing goods";
    EXPECT_EQ(wood.storedCommodities(), full - getCargoSizes(Goods::Wood) * Building::kTenths)
        << "merchants buy surplus goods";
    EXPECT_NE(city.variables().VAR5_Dock_ExportLastTime(getDockTarget(wood) - 1), 0)
        << "the departing ship is displayed";
    wait(100 * kHour);
    EXPECT_GE(fish.storedCommodities(), getWharfCapacity(Wharf_Fish, 10) / 4);
    EXPECT_LE(fish.storedCommodities(), getWharfCapacity(Wharf_Fish, 10) / 2);
    EXPECT_GE(wood.storedCommodities(), full / 2);
    EXPECT_EQ(wine.storedCommodities(), medium) << "merchants ignore medium amounts";
}

TEST(Wharves, unlockInPairsAsTheyAreUsed)
{
    TestCity city;
    std::vector<Building> row;
    for (int index = 0; index < 12; ++index)
        row.push_back(city.place(Wharf_Empty, 66 + index / 2 * 2, index % 2 ? 60 : 58, 20 + index));
    const auto numUnlocked = [&] {
        return std::ranges::count_if(row, [&](const Building& wharf) { return isWharfUnlocked(city, wharf); });
    };
    const struct {
        int used;
        int unlocked;
    } cases[] = {{0, 2}, {1, 4}, {2, 4}, {3, 6}, {8, 10}, {9, 12}, {12, 12}};
    for (const auto& [used, unlocked] : cases) {
        if (used > 0) row[size_t(used - 1)].set_Type(Wharf_Wood);
        EXPECT_EQ(numUnlocked(), unlocked) << used;
    }
}

TEST(Docks, sendQueuedGoodsInOrder)
{
    TestCity city;
    constexpr int kDockID = 20;
    constexpr int kWharfID = 21;
    constexpr int kNorthEast = 2;  // the dock's number among the four docks
    const Building dock = city.place(Docks, 96, 58, kDockID);
    city.place(Wharf_Wood, 94, 58, kWharfID).set_storedCommodities(200 * Building::kTenths);
    city.place(Forum, 20, 20, 1);
    city.getShardResourcePtr(1)->set_SR80_Username("Livia");
    EXPECT_EQ(getDockTarget(dock), kNorthEast);
    EXPECT_EQ(canDoDockExport(city, kDockID, Goods::Stone, 1), "None of this commodity in wharfs");
    EXPECT_EQ(canDoDockExport(city, kWharfID, Goods::Wood, 1), "Building is not a dock");
    EXPECT_EQ(canDoDockExport(city, kDockID, Goods::Wood, 201), "Tried to send more than possible at a time");
    EXPECT_EQ(canDoDockExport(city, kDockID, Goods::Wood, 200), "");
    EXPECT_EQ(addDockExport(city, kNorthEast, {Goods::Wood, 2, PlayerID{1}, {}}), 0);
    EXPECT_EQ(canDoDockExport(city, kDockID, Goods::Wood, 200), "No free export slot at this dock");
    EXPECT_EQ(getUIDockExportSlots(city, dock).at(0).userName, "Livia");
    // `addDockExport` ignores the limit of the dock's level, and the queue has room for ten.
    EXPECT_EQ(addDockExport(city, kNorthEast, {Goods::Fish, 1, PlayerID{1}, {}}), 1);

    setDockExportNextTime(city, kNorthEast, city.gameTick() + 1);
    EXPECT_TRUE(manageDockExports(city).empty()) << "the next ship isn't due yet";

    TestCity copy;
    constexpr int64_t kPast = 5000;  // the next ship is due
    // The wood has left already. It stays first in the queue until the next ship departs, here with the fish.
    setDockExportSlotsData(copy, kNorthEast, getDockExportSlotsData(city, kNorthEast), kPast);
    EXPECT_EQ(getDockExportNextTime(copy, kNorthEast), kPast);
    EXPECT_EQ(manageDockExports(copy).at(0).goods.commodity, Goods::Fish);
    EXPECT_EQ(copy.variables().VAR1_DockShipmentOut(kNorthEast - 1), Goods::Fish);
    EXPECT_EQ(getDockExportNextTime(copy, kNorthEast), copy.gameTick() + 180min / 1ms);
    EXPECT_TRUE(manageDockExports(copy).empty()) << "the next ship isn't due yet";
    setDockExportNextTime(copy, kNorthEast, copy.gameTick());
    EXPECT_TRUE(manageDockExports(copy).empty()) << "no goods are waiting";
    EXPECT_EQ(getDockExportNextTime(copy, kNorthEast), 0);
    EXPECT_EQ(completeDockExport(copy, kNorthEast).commodity, Goods::nothing);
}

TEST(CityHistory, keepsTheNewestEntries)
{
    for (const auto& [type, capacity] :
         {std::pair(ShardType::PLAYER_LEVEL_1_MAINLAND, 500), std::pair(ShardType::RESOURCE_Wood, 250)}) {
        TestCity city(type);
        city.place(Forum, 20, 20, 3);
        city.getShardResourcePtr(3)->set_SR8_UserID(77);
        city.getShardResourcePtr(3)->set_SR80_Username("Livia");
        EXPECT_EQ(addDonationHistory(city, 77, /*buildingID=*/40,
                                     {{Goods::fakeCoin, 5}, {Goods::Wood, 10}, {Goods::Clay, 0}}),
                  1);
        const std::vector<ShardHistory> first = getShardHistory(city);
        ASSERT_EQ(first.size(), 2u);
        EXPECT_EQ(first[0].Commodity, Goods::fakeCoin);
        EXPECT_EQ(first[1].Commodity, Goods::Wood);
        EXPECT_EQ(first[1].type, ShardHistoryTypes::Donation);
        EXPECT_EQ(first[0].userName, "Livia");

        for (int i = 2; i < capacity; ++i) addDonationUpgrade(city, 77, Docks, /*buildingID=*/41);
        EXPECT_EQ(city.variables().VAR4_ShardHistoryNextSlot(), 0);
        EXPECT_EQ(addDonationUpgrade(city, 77, Pantheon, /*buildingID=*/42), 0);
        EXPECT_EQ(getShardHistory(city).size(), size_t(capacity));
        EXPECT_EQ(getShardHistory(city, 42).at(0).buildingType, Pantheon);

        TestCity copy(type);
        // Ten entries before the end of the ring and ten after its beginning
        setHistoryData(copy, getHistoryData(city, capacity - 10, 20), capacity - 10, 20);
        copy.variables().set_VAR4_ShardHistoryNextSlot(10'000);  // outside the ring, so it is read as 0
        EXPECT_EQ(getShardHistory(copy).size(), 10u) << "read backwards from the end to the first empty entry";
        constexpr int kVeryFar = std::numeric_limits<int>::max();
        EXPECT_EQ(getHistoryData(city, kVeryFar, 2), getHistoryData(city, kVeryFar % capacity, 2));
    }
}

TEST(Glory, storesTenEvents)
{
    TestCity city;
    const int64_t user = ShardIdentifier::encodeUserID(1, 3, 77);
    for (int i = 1; i <= 12; ++i) addGloryDonationEvent_Raided(city, user, i, city.ShardID);
    addGloryDonationEvent_Delivered(city, user, 13, {SenateGods::Mars});
    const std::vector<CityGloryInfo> events = getGloryDonationEvents(city);
    ASSERT_EQ(events.size(), 10u);
    EXPECT_EQ(events[0].houses, std::vector{SenateGods::Mars});
    EXPECT_EQ(events[0].userID, user);
    EXPECT_EQ(events[9].amount, 4);
    EXPECT_EQ(events[1].shardXY, ShardIdentifier::getXYID(city.ShardID));
}

TEST(Council, evictsWithThreeVotes)
{
    TestCity city;
    for (int slot = 1; slot <= 5; ++slot) {
        city.place(Forum, 10 * slot, 20, slot, PlayerID(slot));
        city.getShardResourcePtr(slot)->set_SR8_UserID(100 + slot);
        city.getShardResourcePtr(slot)->set_SR1_Status_IsDeputy(slot < 5);
    }
    const ShardResources target = *city.getShardResourcePtr(5);
    EXPECT_FALSE(addEvictionVoter(city, target, 101)) << "not enough votes yet";
    EXPECT_FALSE(addEvictionVoter(city, target, 102));
    EXPECT_FALSE(addEvictionVoter(city, target, 102)) << "counts once";
    EXPECT_TRUE(addEvictionVoter(city, target, 103));
    city.getShardResourcePtr(1)->set_SR1_Status_IsDeputy(false);
    EXPECT_THAT(getEvicterUserIDs(city, target), ElementsAre(102, 103)) << "only votes of deputies count";
    EXPECT_FALSE(removeEvictionVoter(city, target, 103));
}

TEST(Threats, meetTheCityWatchInTheOrderOfItsBuildings)
{
    TestCity city;
    std::vector<Building> watches;
    for (const int id : {27, 29, 32}) watches.push_back(city.place(CityWatch, 3 * id, 80, id));
    for (const Building& watch : watches) cityWatchUpgraded(city, watch);
    cityWatchDowngradedTo0(city, watches[1]);
    cityWatchUpgraded(city, watches[1]);
    cityWatchUpgraded(city, watches[0]);
    const int order[] = {27, 32, 29, 0};  // the second watch joined again, and an upgrade changes nothing
    for (int i = 0; i < 4; ++i) EXPECT_EQ(city.variables().VAR2_CityWatchOrder(i), order[i]);
    EXPECT_EQ(getCityWatchLevels(city).totalLevels, 3);

    std::vector<int32_t> research(20);  // by troop type; receives the levels of the watch's troops
    const auto legion = generateCityWatchLegion(city.ShardID, {.totalLevels = 4, .numCohorts = 4}, research);
    ASSERT_TRUE(legion);
    EXPECT_EQ(legion->formations->size(), 4u);
    EXPECT_EQ(legion->formations->at(0).troopType, TroopTypes::Rabble);
    EXPECT_EQ(legion->formations->at(3).troopType, TroopTypes::RangedArcher);
    EXPECT_EQ(research[size_t(toInt(eTroopType::romanRabble))], 8);
    EXPECT_EQ(research[size_t(toInt(eTroopType::romanArcher))], 1);
    EXPECT_FALSE(generateCityWatchLegion(city.ShardID, {.totalLevels = 0, .numCohorts = 2}, research));
}

TEST(Threats, rememberTenBattlesBetweenLegions)
{
    TestCity city;
    constexpr int kDefender = 100;
    for (int attacker = 1; attacker <= 11; ++attacker) addPvPBattle(city, attacker, kDefender);
    EXPECT_TRUE(isPvPBattle(city, 10, kDefender));
    EXPECT_FALSE(isPvPBattle(city, 11, kDefender)) << "the list is full";
}

}
