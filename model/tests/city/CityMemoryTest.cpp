// What a city's data tells about earlier deeds of its residents and visitors.

#include "model/city/CityHistory.h"
#include "model/city/Council.h"
#include "model/city/Glory.h"
#include "model/city/Threats.h"
#include "model/rules/TacticalPowers.h"
#include "model/tests/city/CityFixture.h"

#include <gmock/gmock.h>

#include <climits>

using enum buildingTypes;

namespace {

using Goods = Commodities;

// The history is a ring whose size depends on the type of place: 500 entries in a city, 250 in a
// resource town. Once it is full, a new entry replaces the oldest one.
TEST(CityHistory, keepsTheNewestEntries)
{
    for (const auto& [type, capacity] :
         {std::pair(ShardType::PLAYER_LEVEL_1_MAINLAND, 500), {ShardType::RESOURCE_Wood, 250}}) {
        TestCity city(type);
        city.settle(77, {20, 20}, 3).set_SR80_Username("Livia");
        // Each commodity with an amount above zero gets its own entry. The clay is left out, so
        // slots 0 and 1 are filled, and the slot of the last entry, 1, is returned.
        EXPECT_EQ(addDonationHistory(city, 77, /*buildingID=*/40,
                                     {{Goods::fakeCoin, 5}, {Goods::Wood, 10}, {Goods::Clay, 0}}),
                  1);
        const std::vector<ShardHistory> first = getShardHistory(city);
        ASSERT_EQ(first.size(), 2u);
        EXPECT_EQ(first[0].Commodity, Goods::fakeCoin);
        EXPECT_EQ(first[1].Commodity, Goods::Wood);
        EXPECT_EQ(first[1].type, ShardHistoryTypes::Donation);
        EXPECT_EQ(first[0].userName, "Livia");

        // Slots 2 up to capacity - 1 are filled here, 498 entries in a city. The next slot then
        // wraps around to 0, which the Pantheon's entry overwrites without making the history
        // longer.
        for (int i = 2; i < capacity; ++i) addDonationUpgrade(city, 77, Docks, /*buildingID=*/41);
        EXPECT_EQ(city.variables().VAR4_ShardHistoryNextSlot(), 0);
        EXPECT_EQ(addDonationUpgrade(city, 77, Pantheon, /*buildingID=*/42), 0);
        EXPECT_EQ(getShardHistory(city).size(), size_t(capacity));
        EXPECT_EQ(getShardHistory(city, 42).front().buildingType, Pantheon);

        // The copy has to be of the same type, because the ring's size and thus the wrapped
        // positions depend on it.
        TestCity copy(type);
        // Ten entries before the end of the ring and ten after its beginning
        setHistoryData(copy, getHistoryData(city, capacity - 10, 20), capacity - 10, 20);
        // Reading starts behind the last slot and goes backwards. In a city it finds slots 499 to
        // 490 and stops at the empty slot 489, so the ten entries in slots 0 to 9 aren't reached.
        copy.variables().set_VAR4_ShardHistoryNextSlot(10'000);  // outside the ring, so it is read as 0
        EXPECT_EQ(getShardHistory(copy).size(), 10u) << "read backwards from the end to the first empty entry";
        constexpr int kVeryFar = INT_MAX;
        // The start must be reduced before anything is added to it, as INT_MAX + 1 overflows an
        // int. The remainder is 147 for both capacities.
        EXPECT_EQ(getHistoryData(city, kVeryFar, 2), getHistoryData(city, kVeryFar % capacity, 2));
    }
}

TEST(CityHistory, namesTheBuildingThatHasBurnt)
{
    TestCity city;
    city.place(Taverna, {50, 50}, 40);
    const int slot = addDonationUpgrade(city, /*userID=*/77, Docks, /*buildingID=*/40);
    // The entry was stored with Docks as its building type. For a fire that value is ignored, and
    // the type comes from the building that now has ID 40.
    city.variables().VAR8_ShardHistory(slot)->set_type(ShardHistoryTypes::FireExtinguished);
    EXPECT_EQ(getShardHistory(city).front().buildingType, Taverna);
}

TEST(Glory, storesTenEvents)
{
    TestCity city;
    const int64_t user = ShardIdentifier::encodeUserID(1, ShardIdentifier::SYSTEM_TYPE_LIVE, 77);
    // Together with the delivery below this makes 13 events for ten places. The newest comes
    // first, so index 0 holds event 13 and index 9 the raid with amount 4. Raids 1 to 3 are gone.
    for (int i = 1; i <= 12; ++i) addGloryDonationEvent_Raided(city, user, i, city.ShardID);
    addGloryDonationEvent_Delivered(city, user, 13, {SenateGods::Mars});
    const std::vector<CityGloryInfo> events = getGloryDonationEvents(city);
    ASSERT_EQ(events.size(), 10u);
    EXPECT_THAT(events[0].houses, testing::ElementsAre(SenateGods::Mars));
    EXPECT_EQ(events[0].userID, user);
    EXPECT_EQ(events[9].amount, 4);
    EXPECT_EQ(events[1].shardXY, ShardIdentifier::getXYID(city.ShardID));
}

TEST(Council, evictsWithThreeVotes)
{
    TestCity city;
    // Slots 1 to 4 are deputies and may vote. Slot 5, the target, is none.
    for (int slot = 1; slot <= 5; ++slot)
        city.settle(100 + slot, {10 * slot, 20}, slot, PlayerID(slot)).set_SR1_Status_IsDeputy(slot < 5);
    const ShardResources target = *city.getShardResourcePtr(5);
    EXPECT_FALSE(addEvictionVoter(city, target, 101)) << "not enough votes yet";
    EXPECT_FALSE(addEvictionVoter(city, target, 102));
    EXPECT_FALSE(addEvictionVoter(city, target, 102)) << "counts once";
    EXPECT_TRUE(addEvictionVoter(city, target, 103));
    // A vote is judged by the present rank of the voter, so user 101 drops out of the list without
    // having withdrawn the vote.
    city.getShardResourcePtr(1)->set_SR1_Status_IsDeputy(false);
    EXPECT_THAT(getEvicterUserIDs(city, target), testing::ElementsAre(102, 103)) << "only votes of deputies count";
    EXPECT_FALSE(removeEvictionVoter(city, target, 103));
}

TEST(Threats, meetTheCityWatchInTheOrderOfItsBuildings)
{
    TestCity city;
    std::vector<Building> watches;
    for (const int id : {27, 29, 32}) watches.push_back(city.place(CityWatch, {3 * id, 80}, id));
    for (const Building& watch : watches) cityWatchUpgraded(city, watch);
    // Removes 29 from the order and leaves 27, 32. The upgrade after it appends 29 at the end,
    // while the one of 27 finds it listed already and keeps its place.
    cityWatchDowngradedTo0(city, watches[1]);
    cityWatchUpgraded(city, watches[1]);
    cityWatchUpgraded(city, watches[0]);
    const int order[] = {27, 32, 29, 0};  // the second watch joined again, and an upgrade changes nothing
    // The 0 in the last place marks the end of the list.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(city.variables().VAR2_CityWatchOrder(i), order[i]);
    // Three watches of level 1 each.
    EXPECT_EQ(getCityWatchLevels(city).totalLevels, 3);

    std::vector<int32_t> research(kAttackerResearches);  // by troop type; receives the levels of the watch's troops
    // The cohorts get different troops, from rabble in the first to archers in the fourth. Their
    // levels are written into `research`, whose size must therefore cover the indexes of the troop
    // types.
    const auto legion = generateCityWatchLegion(city.ShardID, {.totalLevels = 4, .numCohorts = 4}, research);
    ASSERT_TRUE(legion);
    EXPECT_EQ(legion->formations->size(), 4u);
    EXPECT_EQ((*legion->formations)[0].troopType, TroopTypes::Rabble);
    EXPECT_EQ((*legion->formations)[3].troopType, TroopTypes::RangedArcher);
    EXPECT_EQ(research[size_t(eTroopType::romanRabble)], 8);
    EXPECT_EQ(research[size_t(eTroopType::romanArcher)], 1);
    // Without any watch level there is no legion, even if cohorts are asked for.
    EXPECT_FALSE(generateCityWatchLegion(city.ShardID, {.totalLevels = 0, .numCohorts = 2}, research));
}

TEST(Threats, rememberTenBattlesBetweenLegions)
{
    TestCity city;
    constexpr int kDefender = 100;
    // Unlike the glory events, a full list keeps its old entries: the eleventh battle is dropped
    // instead of the first.
    for (int attacker = 1; attacker <= 11; ++attacker) addPvPBattle(city, attacker, kDefender);
    EXPECT_TRUE(isPvPBattle(city, 10, kDefender));
    EXPECT_FALSE(isPvPBattle(city, 11, kDefender)) << "the list is full";
}

}
