#include "model/records/TradeCalls.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "world/citizens/Turn.h"

#include <algorithm>

namespace {

constexpr size_t placesForACity = 6;

/// A place beside the city's own ones that belongs to nobody; 0 = none.
int64_t findFreePlace(const World& world, int64_t cityShardID)
{
    std::vector<int64_t> area = world.places.ownedBy(cityShardID);
    area.push_back(cityShardID);
    for (const int64_t neighbour : world.map.zoneLinkMap.getNeighbouringShards(area, 1))
        if (ShardIdentifier::isClaimableVillageType(ShardIdentifier::getType(neighbour)) &&
            world.places.ownerOf(neighbour) <= 0)
            return neighbour;
    return 0;
}

/// One resident for all: the highest rank, and of equal ones the first.
bool speaksForHisCity(const World& world, const Citizen& citizen)
{
    const Place* city = world.places.find(citizen.cityData[0].thisShardID);
    return city && !city->residents.empty() &&
           std::ranges::max_element(city->residents, {}, &ShardOccupancyData::rank)->userID == citizen.userID;
}

}

/// A city takes a free place a week, until it has as many as it can keep.
void claimPlaces(Turn& turn)
{
    const int64_t city = turn.citizen.cityData[0].thisShardID;
    if (city <= 0 || !speaksForHisCity(turn.world, turn.citizen)) return;
    if (turn.world.places.ownedBy(city).size() >= placesForACity) return;
    turn.every(7, "claim", [&] {
        SpendIPOnTownClaimParams claim;
        claim.currentShardID = city;
        claim.targetShardID = findFreePlace(turn.world, city);
        claim.numIPs = getUnknownTownCaptureCost(claim.targetShardID);
        if (claim.targetShardID == 0 || !turn.ask(claim).Success) return false;
        AttemptTownCaptureParams capture;
        capture.currentShardID = city;
        capture.targetShardID = claim.targetShardID;
        return turn.ask(capture).captureSucceeded;
    });
}
