/*
 * Changes the world between what a player has seen and what the player then asks for. A request
 * names the state that the player believes in, such as topsUp or ownerShardID. If that is out of
 * date, the call fails with ERROR_CODE_GENERIC_MISMATCHED_VALUES and changes nothing, and the same
 * request with the present state succeeds. The last test looks instead at which side legions take
 * when a place changes its owner.
 */
#include "base/Find.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Relocation.h"
#include "world/empire/Territory.h"
#include "world/tests/TwoPlayers.h"

using enum ErrorCodes;

namespace {

/// Two players who want the same thing at nearly the same time.
using SameMomentTest = TwoPlayers;

TEST_F(SameMomentTest, pointsForAClaimDontGoToAPlaceThatANeighbourHasJustTaken)
{
    const std::vector<int64_t> freePlaces = listFreePlaces(world, shardID);
    ASSERT_FALSE(freePlaces.empty());
    const int64_t place = freePlaces.front();
    constexpr double kPoints = 500;
    for (const Visitor* player : {&anna, &bruno}) {
        standBefore(*player, place, /*hostile=*/true);
        player->citizen().imperialPointsOverflow = kPoints;
    }
    // With topsUp false the request is a claim to a place that the city doesn't hold yet. Bruno's
    // call is the first and fits, Anna's identical one comes after the capture.
    SpendIPOnTownClaimParams claim{
        .currentShardID = shardID, .targetShardID = place, .numIPs = getUnknownTownCaptureCost(place), .topsUp = false};
    ASSERT_TRUE(bruno.call(claim).Success);
    const AttemptTownCaptureParams capture{.currentShardID = shardID, .targetShardID = place};
    ASSERT_TRUE(bruno.call(capture).captureSucceeded);

    // Noted before the refused call, which must not cost any points.
    const double points = anna.citizen().imperialPoints();
    EXPECT_EQ(anna.call(claim).ErrorCode, toInt(ERROR_CODE_GENERIC_MISMATCHED_VALUES));
    EXPECT_EQ(anna.citizen().imperialPoints(), points);
    claim.topsUp = true;
    EXPECT_TRUE(anna.call(claim).Success) << "now Anna knows that her city holds the place";
}

TEST_F(SameMomentTest, aLegionDoesntMarchToThePlacesNewOwnerAsAFriend)
{
    const int64_t place = world.places.ownedBy(shardID).front();
    const int64_t rivalCity = findForeignCity(world);
    standBefore(anna, shardID, /*hostile=*/false);
    world.places.at(place).ownerShardID = rivalCity;  // while Anna is asked on which side the legion comes
    MoveLegionParams march{
        .legionID = legionOf(anna).legionID, .targetShardID = place, .asFriend = true, .ownerShardID = shardID};
    EXPECT_EQ(anna.call(march).ErrorCode, toInt(ERROR_CODE_GENERIC_MISMATCHED_VALUES));
    // The refused march has left the legion's destination as it was.
    EXPECT_EQ(legionOf(anna).destShard, shardID);
    march.ownerShardID = rivalCity;
    EXPECT_TRUE(anna.call(march).Success) << "now Anna knows whom the legion will help";
}

/// Otherwise the legion would besiege the place that it has helped to take.
TEST_F(SameMomentTest, anAllysLegionFromAnotherCityGuardsTheCapturedPlace)
{
    const int64_t place = listFreePlaces(world, shardID).front();
    const int32_t allianceID = world.alliances.create("Amici").AllianceID;
    for (const Visitor* player : {&anna, &bruno}) {
        standBefore(*player, place, /*hostile=*/true);
        legionOf(*player).AllianceID = allianceID;
    }
    ASSERT_NE(world.places.at(shardID).allianceID, allianceID) << "the city's leader belongs to another alliance";
    // Bruno's legion comes from another city and he is no longer a resident here, so only the
    // alliance that he shares with Anna can make him a friend.
    legionOf(bruno).homeShard = findForeignCity(world);
    eraseFrom(world.places.at(shardID).residents, bruno.userID, &ShardOccupancyData::userID);
    // The new owner must be entered first, because applyOwnerChange is told only the former one.
    world.places.at(place).ownerShardID = shardID;
    applyOwnerChange(world, place, /*formerOwner=*/-1);
    EXPECT_FALSE(legionOf(bruno).hostile);
    // Anna was the link between Bruno's alliance and the city. Without her the same change makes
    // his legion hostile again.
    legionOf(anna).AllianceID = -1;
    applyOwnerChange(world, place, /*formerOwner=*/-1);
    EXPECT_TRUE(legionOf(bruno).hostile) << "without an ally in the city";
}

}
