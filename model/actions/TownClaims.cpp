#include "model/actions/TownClaims.h"

#include "model/rules/Quests.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

/// Whether a place touches the city or what it owns. Strongholds and capitals are open to everybody.
bool isWithinReach(const Places& places, const MapDefinition& map, int64_t cityShardID, int64_t target)
{
    if (isBarbarianStrongholdShard(target) || isCapitalShard(target)) return true;
    std::vector<int64_t> area = places.ownedBy(cityShardID);
    area.push_back(cityShardID);
    const auto neighbours = map.zoneLinkMap.getNeighbouringShards(area, 1);
    return std::ranges::find(neighbours, target) != neighbours.end();
}

/// A claim has to outdo them.
int pointsHolding(const Place& place)
{
    return place.ownerShardID > 0 ? place.captureIPs : getUnknownTownCaptureCost(place.shardID) - 1;
}

auto findClaim(auto& place, int64_t cityShardID)
{
    return std::ranges::find(place.claims, cityShardID, &ShardClaim::claimerShardID);
}

}

ErrorCodes SpendIPOnTownClaim::check(const Places& places, const Player& player, const Moment& moment,
                                     const Params& request)
{
    const int64_t target = request.targetShardID;
    const bool isOnMap =
        moment.map.getShardIDFromXY(int32_t(target)) == target || moment.map.getSettlement(int32_t(target));
    if (!places.livesIn(player.userID, request.currentShardID) || !isOnMap || !isClaimableShard(target))
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__INVALID_SHARDS;
    if (request.numIPs < 1 || player.imperialPoints() < request.numIPs)
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP;
    return places.ownerOf(target) == request.currentShardID ||
                   isWithinReach(places, moment.map, request.currentShardID, target)
               ? kAccepted
               : ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_CONNECTED;
}

ErrorCodes SpendIPOnTownClaim::grant(Places& places, Player& player, const Params& request, ReturnData& reply)
{
    player.spendImperialPoints(request.numIPs);
    Place& place = places.at(request.targetShardID);
    if (place.ownerShardID == request.currentShardID) {
        place.captureIPs += request.numIPs;
    } else if (const auto claim = findClaim(place, request.currentShardID); claim != place.claims.end()) {
        claim->numIPs += request.numIPs;
    } else {
        ShardClaim& first = place.claims.emplace_back();
        first.claimerShardID = request.currentShardID;
        first.targetShardID = request.targetShardID;
        first.isClaimAndNotAlreadyOwned = true;
        first.numIPs = request.numIPs;
    }
    reply.currentClaims = places.listClaims();
    return kAccepted;
}

void SpendIPOnTownClaim::apply(Places& places, const ReturnData& granted)
{
    if (granted.currentClaims) places.setClaims(*granted.currentClaims);
}

ErrorCodes AttemptTownCapture::check(const Places& places, const Player& player, const Moment& moment,
                                     const Params& request)
{
    const Place* place = places.find(request.targetShardID);
    if (!place || !places.livesIn(player.userID, request.currentShardID))
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__INVALID_SHARDS;
    const auto claim = findClaim(*place, request.currentShardID);
    if (claim == place->claims.end()) return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__INVALID_SHARDS;
    if (place->ownerShardID == request.currentShardID) return ERROR_CODE_ATTEMPT_TOWN_CAPTURE__ALREADY_OWNING;
    if (place->captureProtectionExpiry > moment.now) return ERROR_CODE_ATTEMPT_TOWN_CAPTURE__UNDER_PROTECTION;
    return claim->numIPs > pointsHolding(*place) ? kAccepted : ERROR_CODE_ATTEMPT_TOWN_CAPTURE__NOT_ENOUGH_IPS;
}

ErrorCodes AttemptTownCapture::grant(Places& places, const Moment& moment, const Params& request, ReturnData& reply)
{
    constexpr int64_t protectedFor = 3600;  // seconds, so that it can be defended
    Place& place = places.at(request.targetShardID);
    const auto claim = findClaim(place, request.currentShardID);
    // Whoever has claimed more may take it first; nothing is lost meanwhile.
    reply.captureSucceeded = claim->numIPs >= Places::highestClaim(place)->numIPs;
    if (reply.captureSucceeded) {
        place.captureIPs = claim->numIPs - pointsHolding(place);
        place.ownerShardID = request.currentShardID;
        place.captureProtectionExpiry = moment.now.plusSeconds(protectedFor);
        place.claims.erase(claim);
    }
    reply.remainingIP = place.captureIPs;
    reply.claimerShardID = request.currentShardID;
    reply.claimedShardID = request.targetShardID;
    reply.currentClaims = places.listClaims();
    return kAccepted;
}

void AttemptTownCapture::apply(Places& places, const ReturnData& granted)
{
    Place& place = places.at(granted.claimedShardID);
    if (granted.captureSucceeded) place.ownerShardID = granted.claimerShardID;
    place.captureIPs = granted.remainingIP;
    if (granted.currentClaims) places.setClaims(*granted.currentClaims);
}

void SpendIPOnTownClaim::counts(Player& player, const Params& request, const ReturnData&)
{
    const bool isTown = isResourceShard(request.targetShardID);
    count(player, isTown ? Statistics::STAT_IPSpentOnTown : Statistics::STAT_IPSpentOnVillage, 0, request.numIPs);
}

void AttemptTownCapture::counts(Player& player, const Params&, const ReturnData& reply)
{
    if (!reply.captureSucceeded) return;
    if (isCapitalShard(reply.claimedShardID)) count(player, Statistics::STAT_IP_Capture_Capital);
    else if (isBarbarianStrongholdShard(reply.claimedShardID)) count(player, Statistics::STAT_IP_Capture_Stronghold);
}
