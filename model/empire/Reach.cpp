/*
 * Works out from the map's links and the owners in `Places` whether a city can claim a place, and
 * what the legions standing at a place do to it. A claim passes through several filters in
 * `canClaimFrom`: exempt and already owned places are accepted first, locked ones are refused, and
 * the rest need both a path from the city and closeness to its territory. The siege functions are
 * separate from this: `canBeBesieged` filters the places for which `getIPDecay` counts legions. No
 * state is kept between calls, so each answer is as recent as the `places` passed in.
 */
#include "model/empire/Reach.h"

#include "base/Find.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <set>

using namespace ShardIdentifier;

namespace {

bool isLawless(const Places& places, int64_t strongholdID) { return isLawless(places.stateOf(strongholdID).state); }

/// The city's territory, without lawless strongholds that it owns.
std::vector<int64_t> territoryOf(const Places& places, int64_t cityShardID)
{
    std::vector<int64_t> territory = places.ownedBy(cityShardID);
    territory.push_back(cityShardID);
    // Without this, an owned stronghold that is lawless would still bring its neighbours within
    // the city's reach.
    std::erase_if(territory,
                  [&](int64_t owned) { return isBarbarianStrongholdShard(owned) && isLawless(places, owned); });
    return territory;
}

/// Returns the capital beside a place if it is isolated: it has no owner, or its owner has none of the places around
/// it. Otherwise returns -1.
int64_t isolatedCapitalBeside(const Places& places, const ZoneLinkMap& links, int64_t shardID)
{
    for (const int64_t neighbour : links.getShardLinks(shardID)) {
        // The first capital among the links decides, since the loop returns for it either way; a
        // second capital beside the same place is not examined.
        if (!isCapitalShard(neighbour)) continue;
        const int64_t owner = places.ownerOf(neighbour);
        const auto hasSameOwner = [&](int64_t adjacent) { return places.ownerOf(adjacent) == owner; };
        // The owner must be tested first: with no owner, unowned places around the capital could
        // compare equal to it and make it look connected.
        const bool isIsolated = owner < 1 || std::ranges::none_of(links.getShardLinks(neighbour), hasSameOwner);
        return isIsolated ? neighbour : -1;
    }
    return -1;
}

/// Returns whether the city can reach the target by crossing only places that it owns, and sacred spaces.
bool isConnected(const Places& places, const ZoneLinkMap& links, int64_t cityShardID, int64_t targetShardID)
{
    // This list is not filtered like `territoryOf`, so the path may cross lawless strongholds that
    // the city owns, although they don't extend its territory.
    const std::vector<int64_t> owned = places.ownedBy(cityShardID);
    std::set<int64_t> visited;
    for (std::vector<int64_t> frontier = {cityShardID}; !frontier.empty();) {
        std::vector<int64_t> nextFrontier;
        for (const int64_t shardID : frontier)
            for (const int64_t neighbour : links.getShardLinks(shardID)) {
                // Tested before passability, because the target itself is usually not owned yet.
                if (neighbour == targetShardID) return true;
                const bool isPassable = isSacredSpaceShard(neighbour) || contains(owned, neighbour);
                // Impassable places are marked as visited too, but the search doesn't continue
                // from them. As no place enters the frontier twice this way, loops in the map
                // can't keep the search going.
                if (visited.insert(neighbour).second && isPassable) nextFrontier.push_back(neighbour);
            }
        frontier = std::move(nextFrontier);
    }
    return false;
}

}

int64_t lockingStronghold(const Places& places, const MapDefinition& map, int64_t shardID)
{
    // Other types of places are never locked, whatever stands beside them.
    if (!isClaimableVillageType(getType(shardID))) return -1;
    // Only the first lawless neighbour counts, even if it lies in another province.
    for (const int64_t neighbour : map.zoneLinkMap.getShardLinks(shardID))
        if (isBarbarianStrongholdShard(neighbour) && isLawless(places, neighbour))
            return map.provinceOf(neighbour) == map.provinceOf(shardID) ? neighbour : -1;
    return -1;
}

bool isLockedByStronghold(const Places& places, const MapDefinition& map, int64_t shardID)
{
    return lockingStronghold(places, map, shardID) > 0;
}

bool canClaimFrom(const Places& places, const MapDefinition& map, int64_t cityShardID, int64_t targetShardID)
{
    if (isBarbarianStrongholdShard(targetShardID) || isCapitalShard(targetShardID)) return true;
    const ZoneLinkMap& links = map.zoneLinkMap;
    std::vector<int64_t> territory = territoryOf(places, cityShardID);
    // This has to be settled before the search for neighbours below, which leaves out the
    // territory itself and so would not find a place that the city already owns.
    if (contains(territory, targetShardID)) return true;
    if (isLockedByStronghold(places, map, targetShardID)) return false;
    // An isolated capital doesn't bring its neighbours within reach.
    std::erase(territory, isolatedCapitalBeside(places, links, targetShardID));
    if (!isConnected(places, links, cityShardID, targetShardID)) return false;

    // Sacred spaces belong to no city, so the territory extends across them.
    constexpr int kOneStep = 1;
    // With links city – sacred space – village, the first search finds the sacred space, which
    // joins the territory, and the second finds the village. Only one sacred space is bridged:
    // behind two in a row, the village would stay out of reach.
    const std::vector<int64_t> neighbours = links.getNeighbouringShards(territory, kOneStep);
    append(territory, allWhere(neighbours, isSacredSpaceShard));
    const std::vector<int64_t> claimable = links.getNeighbouringShards(territory, kOneStep);
    return contains(claimable, targetShardID);
}

LegionsAt describeLegionsAt(const Places& places, int64_t userID, const std::vector<Legion>& legions, int64_t shardID,
                            DateTime now)
{
    LegionsAt found;
    for (const Legion* legion : places.legionsAt(shardID, now)) {
        // The player's own legions are skipped here and counted from `legions` below, so an
        // outdated copy in `places` can't contradict the newer one.
        if (legion->UserID == userID || !isAlive(*legion)) continue;
        if (legion->hostile) found.hasAttackers = true;
        else found.hasDefenders = true;
    }
    for (const Legion& legion : legions) {
        if (!Places::standsAt(legion, shardID, now) || !isAlive(legion)) continue;
        if (legion.hostile) found.hasOwnAttackers = true;
        else found.hasOwnDefenders = true;
    }
    found.hasAttackers |= found.hasOwnAttackers;
    found.hasDefenders |= found.hasOwnDefenders;
    return found;
}

bool canBeBesieged(const Place& place)
{
    return place.ownerShardID > 0 && isClaimableShard(place.shardID) && !isSettlement(place.shardID);
}

int getIPDecay(const Places& places, const Place& place, DateTime now)
{
    if (!canBeBesieged(place)) return 0;
    int attackers = 0;
    for (const Legion* legion : places.legionsAt(place.shardID, now)) {
        if (!isAlive(*legion)) continue;
        // One living defender cancels the loss, however many attackers have been counted before
        // it.
        if (!legion->hostile) return 0;
        ++attackers;
    }
    constexpr int kPointsPerLegion = 2;
    const int lastPoint = std::min(place.captureIPs, 1);  // remains
    // Two attackers and an `IPDecayCount` of 3 take 2 * 2 * 4 = 16 points. From a place with 10
    // points they take only 9, and from one with 0 points nothing, as `lastPoint` is then 0 as
    // well.
    return std::min(attackers * kPointsPerLegion * (place.IPDecayCount + 1), place.captureIPs - lastPoint);
}
