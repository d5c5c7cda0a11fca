#include "world/Territory.h"

#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"

#include <algorithm>
#include <functional>

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

constexpr int placesOfACity = 2;  // to begin with

bool livesIn(const Citizen& citizen, int64_t cityShardID)
{
    return cityShardID > 0 && std::ranges::any_of(citizen.cityData, [=](const PlayerCityData& city) {
               return city.thisShardID == cityShardID;
           });
}

/// Whether a place touches the city or what it owns. Strongholds and capitals are open to everybody.
bool isWithinReach(World& world, int64_t cityShardID, int64_t target)
{
    if (isBarbarianStrongholdShard(target) || isCapitalShard(target)) return true;
    std::vector<int64_t> area{cityShardID};
    std::ranges::copy(world.places.ownedBy(cityShardID), std::back_inserter(area));
    const auto neighbours = world.map.zoneLinkMap.getNeighbouringShards(area, 1);
    return std::ranges::find(neighbours, target) != neighbours.end();
}

ShardClaim* findClaim(Place& place, int64_t cityShardID)
{
    const auto claim = std::ranges::find(place.claims, cityShardID, &ShardClaim::claimerShardID);
    return claim != place.claims.end() ? &*claim : nullptr;
}

}

Commodities goodsOf(int64_t shardID)
{
    using enum Commodities;
    constexpr Commodities materials[] = {Wood, Stone, Clay, Iron};
    return isSettlement(shardID) ? materials[size_t(getXPos(shardID) + getYPos(shardID)) % std::size(materials)]
                                 : getCommodityFromShardID(shardID);
}

std::vector<int64_t> listFreePlaces(const World& world, int64_t cityShardID)
{
    const auto& links = world.map.zoneLinkMap;
    std::vector<int64_t> area = world.places.ownedBy(cityShardID);
    area.push_back(cityShardID);
    std::vector<int64_t> free = links.getNeighbouringShards(area, 1);
    std::erase_if(free, [&](int64_t place) {
        return !isClaimableVillageType(getType(place)) || world.places.ownerOf(place) > 0;
    });
    const auto isNearAnother = [&](int64_t place) {
        constexpr int steps = 2;  // so that each city has something left to grow on
        return std::ranges::any_of(links.getNeighbouringShards(std::vector{place}, steps), [&](int64_t neighbour) {
            const Place* city = world.places.find(neighbour);
            return neighbour != cityShardID && city && !city->residents.empty();
        });
    };
    std::ranges::stable_partition(free, std::not_fn(isNearAnother));
    return free;
}

void takeNeighbourhood(World& world, int64_t cityShardID)
{
    for (int taken = int(world.places.ownedBy(cityShardID).size()); taken < placesOfACity; ++taken) {
        const std::vector<int64_t> free = listFreePlaces(world, cityShardID);
        if (free.empty()) return;
        Place& place = world.places.at(free.front());
        place.ownerShardID = cityShardID;
        place.captureIPs = getUnknownTownCaptureCost(place.shardID);
    }
}

ErrorCodes stakeClaim(World& world, Citizen& citizen, const SpendIPOnTownClaimParams& request)
{
    const int64_t target = request.targetShardID;
    const bool isOnMap =
        world.map.getShardIDFromXY(int32_t(target)) == target || world.map.getSettlement(int32_t(target));
    if (!livesIn(citizen, request.currentShardID) || !isOnMap || !isClaimableShard(target))
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__INVALID_SHARDS;
    if (request.numIPs < 1 || citizen.imperialPointsBase + citizen.imperialPointsOverflow < request.numIPs)
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP;
    Place& place = world.places.at(target);
    const bool isHis = place.ownerShardID == request.currentShardID;
    if (!isHis && !isWithinReach(world, request.currentShardID, target))
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_CONNECTED;

    const double above = std::min(citizen.imperialPointsOverflow, double(request.numIPs));
    citizen.imperialPointsOverflow -= above;
    citizen.imperialPointsBase -= request.numIPs - above;
    if (isHis) {
        place.captureIPs += request.numIPs;
    } else {
        ShardClaim* claim = findClaim(place, request.currentShardID);
        if (!claim) {
            claim = &place.claims.emplace_back();
            claim->claimerShardID = request.currentShardID;
            claim->targetShardID = target;
            claim->isClaimAndNotAlreadyOwned = true;
        }
        claim->numIPs += request.numIPs;
    }
    return kAccepted;
}

ErrorCodes attemptCapture(World& world, Citizen& citizen, const AttemptTownCaptureParams& request,
                          AttemptTownCapture_ReturnData& reply)
{
    Place& place = world.places.at(request.targetShardID);
    const ShardClaim* claim =
        livesIn(citizen, request.currentShardID) ? findClaim(place, request.currentShardID) : nullptr;
    if (!claim) return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__INVALID_SHARDS;
    const int points = claim->numIPs;
    const int held = place.ownerShardID > 0 ? place.captureIPs : getUnknownTownCaptureCost(place.shardID);
    place.claims.erase(place.claims.begin() + (claim - place.claims.data()));
    reply.captureSucceeded = points >= held;
    if (reply.captureSucceeded) {
        place.ownerShardID = request.currentShardID;
        place.captureIPs = std::max(1, points - held);
    } else if (place.ownerShardID > 0) {
        place.captureIPs -= points;
    }
    reply.remainingIP = place.captureIPs;
    reply.claimerShardID = request.currentShardID;
    reply.claimedShardID = request.targetShardID;
    return kAccepted;
}

std::vector<ShardClaim> listClaims(World& world)
{
    std::vector<ShardClaim> claims;
    for (const Place& place : world.places.places)
        claims.insert(claims.end(), place.claims.begin(), place.claims.end());
    return claims;
}
