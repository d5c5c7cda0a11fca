/*
 * Cities compete for places on the empire map with imperial points. Spending takes points from a
 * player and adds them to the city's claim, or to `captureIPs` if the city already holds the
 * place; a capture turns the surplus of the claim into the new owner's `captureIPs`. For both
 * deeds, `check` has to accept the request before `grant` runs, because `grant` doesn't test
 * legions, connections or balances again. `grant` fills the reply, from which `apply` takes the
 * player's claims and, after a successful capture, the new owner.
 */
#include "model/actions/TownClaims.h"

#include "base/Find.h"
#include "model/empire/Reach.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Quests.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

/// Returns nullptr if the city has no claim.
auto* findClaim(auto& place, int64_t cityShardID)
{
    // The result points into `place.claims`, so don't use it after claims were added or erased.
    // `auto&` lets const and mutable places share the search.
    return findIn(place.claims, cityShardID, &ShardClaim::claimerShardID);
}

bool isClaimablePlace(const MapDefinition& map, int64_t shardID)
{
    return isClaimableShard(shardID) && map.hasShard(shardID);
}

}

std::vector<ShardClaim> listClaimsFor(const Places& places, int64_t userID)
{
    // Claims belong to cities, so residents of one city get the same claims, and a player with
    // several cities gets those of each.
    return allWhere(places.listClaims(),
                    [&](const ShardClaim& claim) { return places.livesIn(userID, claim.claimerShardID); });
}

int countPointsInClaims(const Places& places, int64_t cityShardID)
{
    // Points that protect a held place are in its `captureIPs` and don't count here. A capture
    // erases the city's claim and so lowers this sum.
    int numPoints = 0;
    for (const ShardClaim& claim : places.listClaims())
        if (claim.claimerShardID == cityShardID) numPoints += claim.numIPs;
    return numPoints;
}

int claimedPoints(const Place& place, int64_t cityShardID)
{
    const ShardClaim* claim = findClaim(place, cityShardID);
    return claim ? claim->numIPs : 0;
}

int pointsToExceed(const Place& place)
{
    // An owned place is protected by its owner's points, an unowned one by its price less one,
    // since a claim has to exceed the result. With a price of 50 this returns 49, so a claim of
    // exactly 50 is enough.
    if (place.ownerShardID > 0) return place.captureIPs;
    const int lowestClaim = getUnknownTownCaptureCost(place.shardID);
    return lowestClaim - 1;
}

int countMissingPoints(const Place& place, int64_t cityShardID)
{
    // With 100 points to exceed and 80 claimed, 21 are lacking; a claim of 101 gives 0 and larger
    // ones give negative numbers.
    return pointsToExceed(place) + 1 - claimedPoints(place, cityShardID);
}

ErrorCodes SpendIPOnTownClaim::check(const Places& places, const Player& player, const Moment& moment,
                                     const Params& request)
{
    const int64_t target = request.targetShardID;
    if (!places.livesIn(player.userID, request.currentShardID) || !isClaimablePlace(moment.map, target))
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__INVALID_SHARDS;
    // Separates the two uses of the deed: strengthening a place of the city, or claiming one that
    // others or nobody hold. A request without `topsUp` accepts either.
    const bool isHeld = places.ownerOf(target) == request.currentShardID;
    // A neighbour may have captured the place since the player decided to claim it.
    if (request.topsUp.value_or(isHeld) != isHeld) return ERROR_CODE_GENERIC_MISMATCHED_VALUES;
    // Strongholds and connections matter for claims only. A city can strengthen a place that it
    // holds even if the way there is cut off.
    if (!isHeld && isLockedByStronghold(places, moment.map, target))
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__STRONGHOLD_LOCKED;
    if (!isHeld && !canClaimFrom(places, moment.map, request.currentShardID, target))
        return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_CONNECTED;
    const LegionsAt legions = describeLegionsAt(places, player.userID, player.legions, target, moment.now);
    // The roles swap with ownership. At a held place the player needs a defending legion and
    // attackers block the spending; for a claim the player needs an attacking legion and defenders
    // block it.
    const bool hasOwnLegion = isHeld ? legions.hasOwnDefenders : legions.hasOwnAttackers;
    if (!hasOwnLegion) return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NO_LEGION_PRESENT;
    const bool hasEnemies = isHeld ? legions.hasAttackers : legions.hasDefenders;
    if (hasEnemies) return ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__DEFENDED;
    // Zero and negative amounts have to fail here, because `grant` adds `numIPs` as it is, and a
    // negative number would shrink the claim.
    return request.numIPs < 1 || player.imperialPoints() < request.numIPs
               ? ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP
               : kAccepted;
}

void SpendIPOnTownClaim::grant(Places& places, Player& player, const Params& request, ReturnData& reply)
{
    player.spendImperialPoints(request.numIPs);
    Place& place = places.at(request.targetShardID);
    // An existing claim is enlarged instead of adding a second one, since `claimedPoints` reads a
    // single entry for each city.
    if (place.ownerShardID == request.currentShardID) place.captureIPs += request.numIPs;
    else if (ShardClaim* claim = findClaim(place, request.currentShardID)) claim->numIPs += request.numIPs;
    else
        place.claims.push_back({.claimerShardID = request.currentShardID,
                                .targetShardID = request.targetShardID,
                                .numIPs = request.numIPs,
                                .isClaimAndNotAlreadyOwned = true});
    reply.currentClaims = listClaimsFor(places, player.userID);
}

void SpendIPOnTownClaim::apply(Places& places, const ReturnData& granted)
{
    if (granted.currentClaims) places.setClaims(*granted.currentClaims);
}

ErrorCodes AttemptTownCapture::check(const Places& places, const Player& player, const Moment& moment,
                                     const Params& request)
{
    const int64_t target = request.targetShardID;
    if (!places.livesIn(player.userID, request.currentShardID) || !isClaimablePlace(moment.map, target))
        return ERROR_CODE_GENERIC_INVALID_SHARD;
    if (places.ownerOf(target) == request.currentShardID) return ERROR_CODE_ATTEMPT_TOWN_CAPTURE__ALREADY_OWNING;
    if (isLockedByStronghold(places, moment.map, target)) return ERROR_CODE_ATTEMPT_TOWN_CAPTURE__STRONGHOLD_LOCKED;
    const LegionsAt legions = describeLegionsAt(places, player.userID, player.legions, target, moment.now);
    if (!legions.hasOwnAttackers) return ERROR_CODE_ATTEMPT_TOWN_CAPTURE__NO_LEGION_PRESENT;
    if (legions.hasDefenders) return ERROR_CODE_ATTEMPT_TOWN_CAPTURE__DEFENDED;
    if (places.areBarbariansAt(target, moment.now) || !canClaimFrom(places, moment.map, request.currentShardID, target))
        return ERROR_CODE_ATTEMPT_TOWN_CAPTURE__CURRENTLY_UNAVAILABLE;
    // A place without a record has no claims either, so it ends with the same error as a claim
    // that is too small.
    const Place* place = places.find(target);
    // At the very moment of expiry the place can be captured again.
    if (place && place->captureProtectionExpiry > moment.now) return ERROR_CODE_ATTEMPT_TOWN_CAPTURE__UNDER_PROTECTION;
    return place && countMissingPoints(*place, request.currentShardID) < 1
               ? kAccepted
               : ERROR_CODE_ATTEMPT_TOWN_CAPTURE__NOT_ENOUGH_IPS;
}

void AttemptTownCapture::grant(Places& places, const Player& player, const Moment& moment, const Params& request,
                               ReturnData& reply)
{
    Place& place = places.at(request.targetShardID);
    // Read before the claim is erased below. A tie favours the city that makes the attempt: a
    // rival claim of 60 doesn't stop a claim of 60, but one of 61 does.
    const int claimed = claimedPoints(place, request.currentShardID);
    // Only cities whose legions besiege the place can outbid the claim.
    reply.captureSucceeded = places.highestClaim(place, moment.now).numIPs <= claimed;
    if (reply.captureSucceeded) {
        // Must come before the new owner is set, because `pointsToExceed` reads the old owner and
        // the old `captureIPs`. A claim of 130 against 100 points leaves 30. As `check` requires a
        // claim above the old value, the new owner starts with at least 1.
        place.captureIPs = claimed - pointsToExceed(place);
        place.ownerShardID = request.currentShardID;
        place.captureProtectionExpiry =  // gives the owner time to defend it
            moment.now + GameSettings::BARB_TOWN_CAPTURE_PROTECTION_TIME_IN_SEC * 1s;
        // The other cities keep their claims.
        eraseFrom(place.claims, place.ownerShardID, &ShardClaim::claimerShardID);
    }
    reply.remainingIP = place.captureIPs;
    reply.claimerShardID = request.currentShardID;
    reply.claimedShardID = request.targetShardID;
    reply.currentClaims = listClaimsFor(places, player.userID);
}

void AttemptTownCapture::apply(Places& places, const ReturnData& granted)
{
    // The shard numbers and `remainingIP` are filled in after a failed attempt too, so only this
    // flag tells whether the place changes hands.
    if (granted.captureSucceeded) {
        Place& place = places.at(granted.claimedShardID);
        place.ownerShardID = granted.claimerShardID;
        place.captureIPs = granted.remainingIP;
    }
    if (granted.currentClaims) places.setClaims(*granted.currentClaims);
}

void SpendIPOnTownClaim::updateStatistics(Player& player, const Params& request, const ReturnData&)
{
    // Whatever isn't a resource shard counts as a village here.
    const bool isTown = isResourceShard(request.targetShardID);
    countAmount(player, isTown ? Statistics::STAT_IPSpentOnTown : Statistics::STAT_IPSpentOnVillage, request.numIPs);
}

void AttemptTownCapture::updateStatistics(Player& player, const Params&, const ReturnData& reply)
{
    if (!reply.captureSucceeded) return;
    if (isCapitalShard(reply.claimedShardID)) count(player, Statistics::STAT_IP_Capture_Capital);
    else if (isBarbarianStrongholdShard(reply.claimedShardID)) count(player, Statistics::STAT_IP_Capture_Stronghold);
}
