#include "client/empire/KnownPlaces.h"

#include "model/empire/SacredSpaces.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

namespace {

void addClaim(Place& place, int64_t claimerShardID, int32_t points)
{
    if (claimerShardID <= 0 || claimerShardID == place.ownerShardID) return;
    const auto known = std::ranges::find(place.claims, claimerShardID, &ShardClaim::claimerShardID);
    ShardClaim& claim = known != place.claims.end() ? *known : place.claims.emplace_back();
    claim.claimerShardID = claimerShardID;
    claim.targetShardID = place.shardID;
    claim.isClaimAndNotAlreadyOwned = true;
    claim.numIPs = points;
}

/// The file counts the lanes; whose they are is nobody's business.
std::vector<int32_t> lanesOf(const EmpireMapShardStatus& space)
{
    constexpr int32_t somebody = 1;
    std::vector<int32_t> lanes(lanesOfASacredSpace, kFreeLane);
    const auto walked = std::clamp<int>(space.numPlayerCanExit, 0, lanesOfASacredSpace);
    const auto taken = std::clamp<int>(space.activePlayers, 0, lanesOfASacredSpace - walked);
    std::fill_n(lanes.begin(), walked, kWalkedLane);
    std::fill_n(lanes.begin() + walked, taken, somebody);
    return lanes;
}

}

void takePlaces(const EmpireStatus& status, const EmpireChanges& changes, Places& places)
{
    const std::vector<ShardClaim> claims = places.listClaims();
    places.places.clear();
    for (const EmpireMapShardStatus& node : status.empireMap) {
        const auto residents = status.occupancyData.find(node.shardID);
        const bool isInhabited = residents != status.occupancyData.end() && !residents->second.empty();
        const bool isSacred = ShardIdentifier::isSacredSpaceShard(node.shardID);
        if (node.ownershardID <= 0 && node.claimerShardID <= 0 && !isInhabited && !node.strongholdDominated &&
            !isSacred)
            continue;
        Place& place = places.at(node.shardID);
        place.ownerShardID = node.ownershardID;
        place.allianceID = node.allianceID;
        place.captureIPs = node.captureIPs;
        place.captureProtectionExpiry = node.captureProtectionExpiry;
        place.IPDecayCount = node.IPDecayCount;
        place.nextIPDecay = node.nextIPDecay;
        place.state = node.strongholdPacified    ? strongholdState::pacified
                      : node.strongholdDominated ? strongholdState::dominated
                                                 : strongholdState{};
        place.strongholdNextInvasion = node.strongholdNextInvasion;
        place.cityLevel = node.cityLevel;
        place.glory = node.gloryLevel;
        if (isInhabited) place.residents = residents->second;
        if (isSacred) place.lanes = lanesOf(node);
        addClaim(place, node.claimerShardID, node.claimerIPs);
    }
    for (const Settlements& settlement : status.settlements) {
        Place& place = places.at(settlement.SettlementID);
        place.ownerShardID = settlement.OwningShardID;
        place.captureIPs = settlement.CaptureIPs;
        place.captureProtectionExpiry = settlement.ProtectionExpires;
        place.cargoes = settlement.AmountCargoesRemaining;
        place.nextRestock = settlement.NextRestock;
        addClaim(place, settlement.claimerShardID, settlement.claimerIPs);
    }
    for (const ShardClaim& claim : claims) addClaim(places.at(claim.targetShardID), claim.claimerShardID, claim.numIPs);
    places.legions = changes.legions;
    places.invasions = changes.invasions;
}
