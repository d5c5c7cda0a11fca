#include "model/records/TradeCalls.h"
#include "model/rules/Relocation.h"
#include "world/Territory.h"
#include "world/citizens/Turn.h"

#include <algorithm>

namespace {

constexpr size_t placesForACity = 6;

}

/// A city takes a free place a week, until it has as many as it can keep.
void claimPlaces(Turn& turn)
{
    const int64_t city = turn.citizen.cityData[0].thisShardID;
    if (city <= 0 || !turn.speaksForHisCity()) return;
    if (turn.world.places.ownedBy(city).size() >= placesForACity) return;
    turn.every(7, "claim", [&] {
        const std::vector<int64_t> free = listFreePlaces(turn.world, city);
        if (free.empty()) return false;
        SpendIPOnTownClaimParams claim;
        claim.currentShardID = city;
        claim.targetShardID = free.front();
        claim.numIPs = getUnknownTownCaptureCost(free.front());
        if (!turn.ask(claim).Success) return false;
        AttemptTownCaptureParams capture;
        capture.currentShardID = city;
        capture.targetShardID = claim.targetShardID;
        return turn.ask(capture).captureSucceeded;
    });
}
