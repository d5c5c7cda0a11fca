/*
 * Checks that everything which refers to a player follows when the player changes alliance or
 * loses a home. Each test notes the state of the world first, then calls setAlliance() or
 * loseCity(), and compares the citizen's record with the city, the senate and the list of places.
 * The loss is followed by a move to another city, which shows what is returned at once and what
 * stays in the vault.
 */
#include "model/city/CityHistory.h"
#include "model/city/Council.h"
#include "model/city/Occupants.h"
#include "model/politics/SenateStructure.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/politics/Membership.h"
#include "world/tests/TwoPlayers.h"

#include <gmock/gmock.h>

namespace {

/// Two players in one city: membership in an alliance, and the loss of a city.
struct BelongingTest : TwoPlayers {
    // The vault is the citizen's list of transient items. It holds buildings and commodities
    // together, so they are told apart by category.
    int countInVault(ItemCategory category)
    {
        return int(
            std::ranges::count(anna.citizen().transientItems, toInt(category), &TransientUserData::ItemCategory));
    }
};

TEST_F(BelongingTest, aMembersAllianceIsShownEverywhere)
{
    constexpr int32_t kFirstAlliance = 1;  // of simulated citizens, like the second one
    constexpr int32_t kSecondAlliance = 2;
    const auto countMembers = [this](int32_t alliance) { return world.alliances.find(alliance)->NumMembers; };
    // The counts are taken before Anna joins anything, so each later count can be compared with a
    // fixed number.
    const std::map<int32_t, int> numMembersBefore{{kFirstAlliance, countMembers(kFirstAlliance)},
                                                  {kSecondAlliance, countMembers(kSecondAlliance)}};
    // The open application must disappear as soon as she gets an alliance, whichever it is.
    world.alliances.apply(kSecondAlliance, anna.userID, /*rank=*/1);
    makeLeader(city(), slotOf(anna));
    const int seat = SenateStructure::generateNodeID(4, SenateStructure::kLastRow);
    world.senate.takeSeat(anna.userID, seat);

    // The order covers joining, changing and leaving. After the change to the second alliance, for
    // example, the first must have its old count again and the second one member more.
    for (const int32_t alliance : {kFirstAlliance, kSecondAlliance, kNoAlliance}) {
        setAlliance(world, anna.citizen(), alliance);
        EXPECT_EQ(slotOf(anna).SR4_AllianceID(), alliance);
        EXPECT_EQ(legionOf(anna).AllianceID, alliance);
        EXPECT_EQ(world.senate.find(seat)->allianceID, alliance);
        EXPECT_EQ(world.places.allianceOf(shardID), alliance) << "Anna leads the city";
        for (const auto& [candidate, numBefore] : numMembersBefore)
            EXPECT_EQ(countMembers(candidate), numBefore + (candidate == alliance)) << candidate;
        EXPECT_FALSE(world.alliances.appliedTo(anna.userID));
    }
}

TEST_F(BelongingTest, aPlayerKeepsTheBelongingsOfALostCity)
{
    makeLeader(city(), slotOf(anna));
    slotOf(anna).setCommodity(Commodities::Wood, 700);
    // Bruno has far more votes, but Anna was made leader directly. He can therefore take over only
    // as a consequence of her departure.
    slotOf(anna).set_SR2_CurrentVotes(50);
    slotOf(bruno).set_SR2_CurrentVotes(1000);
    constexpr buildingTypes kUpgradedForum = buildingTypes::Forum_7;
    city().getUserForum(anna.userID)->set_Type(kUpgradedForum);
    anna.citizen().explorerHomes = {shardID, shardID};
    const int numBuildings = int(city().getUserBuildings(anna.userID).size());
    const size_t numOccupants = listOccupants(city()).size();
    ASSERT_GE(addDonationHistory(city(), anna.userID, 40, {{Commodities::Wood, 10}}), 0);
    // The slot's ID is copied into the lambda because Anna has no slot any more when the donations
    // are counted the second time.
    const auto countDonations = [this, slot = slotOf(anna).ID] {
        return std::ranges::count(getShardHistory(city()), slot, &ShardHistory::forumSlotID);
    };
    EXPECT_EQ(countDonations(), 1);

    // The counts above had to be taken before this call, as it removes the slot, the buildings and
    // the donations from the city.
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    EXPECT_FALSE(city().isHomeOf(anna.userID));
    EXPECT_EQ(listOccupants(city()).size(), numOccupants - 1);
    EXPECT_EQ(countDonations(), 0) << "otherwise the slot's next owner would be thanked";
    EXPECT_FALSE(world.places.livesIn(anna.userID, shardID));
    EXPECT_TRUE(slotOf(bruno).SR1_Status_IsLeader()) << "the resident with the most votes becomes leader";
    EXPECT_EQ(countInVault(ItemCategory::TYPE_BUILDING), numBuildings - 1) << "all but the forum";
    EXPECT_EQ(legionOf(anna).currentShard, -1);
    EXPECT_EQ(anna.citizen().cityData[0].lostShardID, shardID);
    EXPECT_EQ(anna.citizen().evictionBlockInfo.front().shardID, shardID);
    EXPECT_EQ(anna.citizen().messageEvents.front().eventType, MessageEventTypes::CityLost);

    // The player gets the belongings back in the next city. Buildings stay in the vault until they are placed.
    const int64_t nextHome = findForeignCity(world);
    City& nextCity = *world.visit(nextHome);
    ASSERT_TRUE(moveIn(world, anna.citizen(), nextCity, findFreePlot(nextCity.shard), kFirstHome));
    const ShardResources slot = *nextCity.shard.getUserShardResources(anna.userID);
    // At least 700, because the new home may have wood besides the returned amount.
    EXPECT_GE(slot.getCommodity(Commodities::Wood), 700);
    const int forumID = slot.ID;  // a slot has the ID of its owner's forum
    EXPECT_EQ(nextCity.shard.getBuildingPtr(forumID)->Type(), kUpgradedForum);
    EXPECT_THAT(anna.citizen().explorerHomes, testing::ElementsAre(nextHome, nextHome));
    EXPECT_EQ(countInVault(ItemCategory::TYPE_BUILDING), numBuildings - 1);
    // Commodities go straight into the new slot, so unlike the buildings none of them may remain
    // in the vault, where they could be paid out twice.
    EXPECT_EQ(countInVault(ItemCategory::TYPE_COMMODITY), 0);
}

}
