#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "world/tests/TwoPlayers.h"

using enum ErrorCodes;

namespace {

/// Two players who want the same thing at nearly the same time.
using SameMomentTest = TwoPlayers;

TEST_F(SameMomentTest, pointsForAClaimDontGoToAPlaceThatANeighbourHasJustTaken)
{
    int64_t place = 0;
    for (const int64_t neighbour : world.map.zoneLinkMap.getNeighbouringShards(std::vector{shardID}, 1))
        if (ShardIdentifier::isClaimableShard(neighbour) && world.places.ownerOf(neighbour) < 0) place = neighbour;
    ASSERT_TRUE(place);
    constexpr double kPoints = 500;
    for (const Visitor* player : {&anna, &bruno}) {
        standBefore(*player, place, /*hostile=*/true);
        citizen(*player).imperialPointsOverflow = kPoints;
    }
    SpendIPOnTownClaimParams claim;
    claim.currentShardID = shardID;
    claim.targetShardID = place;
    claim.numIPs = getUnknownTownCaptureCost(place);
    claim.topsUp = false;
    ASSERT_TRUE(bruno.call(claim).Success);
    AttemptTownCaptureParams capture;
    capture.currentShardID = shardID;
    capture.targetShardID = place;
    ASSERT_TRUE(bruno.call(capture).captureSucceeded);

    const double points = citizen(anna).imperialPoints();
    EXPECT_EQ(anna.call(claim).ErrorCode, toInt(ERROR_CODE_GENERIC_MISMATCHED_VALUES));
    EXPECT_EQ(citizen(anna).imperialPoints(), points);
    claim.topsUp = true;
    EXPECT_TRUE(anna.call(claim).Success) << "now she knows that she defends it";
}

}
