#include "client/empire/KnownPlaces.h"

#include "base/Find.h"
#include "client/Things.h"
#include "model/actions/TownClaims.h"
#include "model/empire/EmpireFile.h"
#include "model/empire/SacredSpaces.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

using namespace ShardIdentifier;

namespace {

/// Adds the claim unless the place has a claim of that city already, or belongs to it.
void addClaim(Place& place, int64_t claimerShardID, int32_t points)
{
    const bool isListed = contains(place.claims, claimerShardID, &ShardClaim::claimerShardID);
    if (claimerShardID < 1 || claimerShardID == place.ownerShardID || isListed) return;
    place.claims.push_back({.claimerShardID = claimerShardID,
                            .targetShardID = place.shardID,
                            .numIPs = points,
                            .isClaimAndNotAlreadyOwned = true});
}

/// Returns the lanes of a sacred space. A legion takes a free lane, and when it leaves, the lane is used up. The file
/// only has the number of lanes in each state, not the legions inside.
std::vector<int32_t> lanesOf(const EmpireMapShardStatus& space)
{
    constexpr int32_t kSomeLegion = 1;
    std::vector<int32_t> lanes(kLanesOfASacredSpace, kFreeLane);
    const int usedUp = std::clamp<int>(space.numPlayerCanExit, 0, kLanesOfASacredSpace);
    const int taken = std::clamp<int>(space.activePlayers, 0, kLanesOfASacredSpace - usedUp);
    std::fill_n(lanes.begin(), usedUp, kUsedUpLane);
    std::fill_n(lanes.begin() + usedUp, taken, kSomeLegion);
    return lanes;
}

strongholdState stateOf(const EmpireMapShardStatus& node)
{
    if (node.strongholdPacified) return strongholdState::pacified;
    return node.strongholdDominated ? strongholdState::dominated : strongholdState{};
}

Place placeOf(const EmpireMapShardStatus& node)
{
    Place place{.shardID = node.shardID,
                .ownerShardID = node.ownershardID,
                .captureIPs = node.captureIPs,
                .captureProtectionExpiry = node.captureProtectionExpiry,
                .IPDecayCount = node.IPDecayCount,
                .nextIPDecay = node.nextIPDecay,
                .cargoes = node.numCommodities,
                .nextRestock = DateTime::maximum(),  // the file doesn't tell; `cargoes` already counts the new ones
                .state = stateOf(node),
                .numHutsDestroyed = node.numHutsDestroyed,
                .strongholdNextInvasion = node.strongholdNextInvasion,
                .allianceID = node.allianceID,
                .cityLevel = node.cityLevel,
                .glory = node.gloryLevel};
    if (isSacredSpaceShard(node.shardID)) place.lanes = lanesOf(node);
    return place;
}

Place placeOf(const Settlements& settlement)
{
    return {.shardID = settlement.SettlementID,
            .ownerShardID = settlement.OwningShardID,
            .captureIPs = settlement.CaptureIPs,
            .captureProtectionExpiry = settlement.ProtectionExpires,
            .IPDecayCount = settlement.ipDecayCount,
            .cargoes = settlement.AmountCargoesRemaining,
            .nextRestock = settlement.NextRestock};
}

}

void importPlaces(const EmpireStatus& status, const EmpireChanges& changes, Things& things)
{
    Places& places = things.places;
    const std::vector<ShardClaim> knownClaims = places.listClaims();
    places.places.clear();
    things.highestClaims.clear();
    const auto add = [&](Place place, int64_t claimerShardID, int32_t points) {
        // The file lacks the points of places without an owner.
        if (isClaimableShard(place.shardID)) place.captureIPs = pointsToExceed(place);
        addClaim(place, claimerShardID, points);
        append(things.highestClaims, place.claims);
        places.places.push_back(std::move(place));
    };
    for (const EmpireMapShardStatus& node : status.empireMap) add(placeOf(node), node.claimerShardID, node.claimerIPs);
    for (const Settlements& settlement : status.settlements)
        add(placeOf(settlement), settlement.claimerShardID, settlement.claimerIPs);
    std::ranges::stable_sort(places.places, {}, [](const Place& place) { return getXYID(place.shardID); });

    for (const auto& [shardID, residents] : status.occupancyData)
        if (!residents.empty()) places.at(shardID).residents = residents;
    // The file only has the highest claim on each place, so the others are kept.
    for (const ShardClaim& claim : knownClaims)
        addClaim(places.at(claim.targetShardID), claim.claimerShardID, claim.numIPs);

    // The file doesn't tell which city a legion is in. A city known from a reply stays until the legion leaves it.
    std::vector<Legion> legions = changes.legions;
    for (const Legion& known : places.legions) {
        if (!isInCity(known)) continue;
        auto* received = findIn(legions, known.legionID, &Legion::legionID);
        if (!received || isOnEmpireMap(*received)) continue;
        received->currentShard = known.currentShard;
        received->currentShardEntityID = known.currentShardEntityID;
    }
    places.legions = std::move(legions);
    places.invasions = changes.invasions;
}
