/*
 * Answers questions about the empire map from a sorted list of places and the lists of legions and
 * invasions. A place without an entry is in its initial state, so lookups treat its absence as a
 * normal case, and `at` adds an entry when one is needed. Alliances are found by going from a
 * place to the city that owns it. Whether troops stand at a place isn't stored, but worked out
 * from their times and the given `now`.
 */
#include "model/empire/Places.h"

#include "base/Find.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

using namespace ShardIdentifier;

namespace {

// The sort key of `places`. Searching and inserting must both use it, or the binary search would
// miss entries.
int32_t xyIDOf(const Place& place) { return getXYID(place.shardID); }

}

const Place* Places::find(int64_t shardID) const
{
    // The search yields the first place whose key isn't lower, which may be a different place or
    // the end. Hence the second comparison.
    const auto place = std::ranges::lower_bound(places, getXYID(shardID), {}, xyIDOf);
    return place != places.end() && xyIDOf(*place) == getXYID(shardID) ? &*place : nullptr;
}

Place Places::stateOf(int64_t shardID) const
{
    const Place* place = find(shardID);
    return place ? *place : Place{.shardID = shardID};
}

Place& Places::at(int64_t shardID)
{
    const auto place = std::ranges::lower_bound(places, getXYID(shardID), {}, xyIDOf);
    if (place != places.end() && xyIDOf(*place) == getXYID(shardID)) return *place;
    // The search has already found the position that keeps the list sorted. The ID must be set at
    // once, since the default of -1 would break the order.
    Place& added = *places.emplace(place);
    added.shardID = shardID;
    return added;
}

int64_t Places::ownerOf(int64_t shardID) const
{
    const Place* place = find(shardID);
    if (!place) return -1;
    // Only cities have residents, and a city owns itself.
    return place->residents.empty() ? place->ownerShardID : place->shardID;
}

std::vector<int64_t> Places::ownedBy(int64_t cityShardID) const
{
    std::vector<int64_t> owned;
    // Goes by `ownerShardID` alone. Unlike in `ownerOf`, a city with residents doesn't count as
    // its own property here.
    for (const Place& place : places)
        if (isSamePlace(place.ownerShardID, cityShardID)) owned.push_back(place.shardID);
    return owned;
}

int32_t Places::allianceOf(int64_t shardID) const
{
    const Place* city = find(ownerOf(shardID));
    return city ? city->allianceID : -1;
}

bool Places::isInhabited(int64_t cityShardID) const
{
    const Place* city = find(cityShardID);
    return city && !city->residents.empty();
}

bool Places::livesIn(int64_t userID, int64_t cityShardID) const
{
    const Place* city = find(cityShardID);
    return city && contains(city->residents, userID, &ShardOccupancyData::userID);
}

/// Returns whether the legion is that of a resident, whose legions may have another city as their home.
static bool belongsToResident(const Places& places, int64_t cityShardID, const Legion& legion)
{
    return legion.homeShard == cityShardID || places.livesIn(legion.UserID, cityShardID);
}

bool Places::isFriendOf(int64_t cityShardID, const Legion& legion) const
{
    // Owners below 1 mean that the place is unowned, so nobody is a friend there.
    const Place* city = cityShardID > 0 ? find(cityShardID) : nullptr;
    if (!city) return false;
    if (belongsToResident(*this, cityShardID, legion)) return true;
    // The city's alliance is its leader's. Other residents, who may have taken the place, have their own.
    const bool hasAllyThere = std::ranges::any_of(legions, [&](const Legion& other) {
        return other.homeShard == cityShardID && other.AllianceID == legion.AllianceID;
    });
    // The check for a positive ID keeps two players without an alliance from counting as allies
    // because their IDs are equal.
    return legion.AllianceID > 0 && (legion.AllianceID == city->allianceID || hasAllyThere);
}

std::vector<ShardOccupancyData> Places::occupantsFor(int64_t userID, int64_t cityShardID, DateTime now) const
{
    const Place* city = find(cityShardID);
    if (!city) return {};
    constexpr int16_t kRankOfHolder = 1;  // the real one isn't known, and panels show a plot with rank 0 as free
    std::vector<ShardOccupancyData> occupants = city->residents;
    // A plot held for the viewer is left out, so it looks free to them. A reservation ends exactly
    // at `until`.
    for (const HeldPlot& plot : city->heldPlots)
        if (plot.userID != userID && plot.until > now)
            occupants.push_back({.forumSlot = int16_t(plot.forumSlot),
                                 .rank = kRankOfHolder,
                                 .userID = plot.userID,
                                 .shardID = cityShardID});
    return occupants;
}

ShardClaim Places::highestClaim(const Place& place, DateTime now) const
{
    ShardClaim highest{.claimerShardID = -1};
    if (place.claims.empty()) return highest;
    // Collected once for all claims, since it goes through the legions of all players.
    const auto besiegers = legionsAt(place.shardID, now);
    for (const ShardClaim& claim : place.claims) {
        const bool isBesieging = std::ranges::any_of(besiegers, [&](const Legion* legion) {
            return legion->hostile && isAlive(*legion) && belongsToResident(*this, claim.claimerShardID, *legion);
        });
        // With equal points the earlier claim stays. Of claims with 500, 300 and 300 points, where
        // the first city has no legion left there, the second one wins.
        if (isBesieging && claim.numIPs > highest.numIPs) highest = claim;
    }
    return highest;
}

bool Places::standsAt(const Legion& legion, int64_t shardID, DateTime now)
{
    return !isInCity(legion) && !isMarching(legion, now) && isSamePlace(legion.destShard, shardID);
}

bool Places::standsAt(const ClientInvasionData& army, int64_t shardID, DateTime now)
{
    // An army that hasn't struck yet counts as present however long ago it arrived.
    const bool hasLeft = hasStruck(army) && endOfStay(army) <= now;
    return army.NumberArmies > 0 && isSamePlace(army.DestShard, shardID) && army.EndDate <= now && !hasLeft;
}

std::vector<const Legion*> Places::legionsAt(int64_t shardID, DateTime now) const
{
    std::vector<const Legion*> standing;
    for (const Legion& legion : legions)
        if (standsAt(legion, shardID, now)) standing.push_back(&legion);
    return standing;
}

bool Places::isHostileLegionBlockingGloryCollection(int64_t shardID, DateTime now) const
{
    // Whose legion it is doesn't matter, and neither does a claim: one that is hostile and alive
    // is enough.
    return std::ranges::any_of(legionsAt(shardID, now),
                               [](const Legion* legion) { return legion->hostile && isAlive(*legion); });
}

bool Places::areBarbariansAt(int64_t shardID, DateTime now) const
{
    return std::ranges::any_of(invasions, [&](const ClientInvasionData& army) { return standsAt(army, shardID, now); });
}

std::vector<ShardClaim> Places::listClaims() const
{
    std::vector<ShardClaim> claims;
    for (const Place& place : places) append(claims, place.claims);
    return claims;
}

void Places::setClaims(const std::vector<ShardClaim>& claims)
{
    // The new list replaces the old claims completely, so places that it doesn't mention end up
    // without any.
    for (Place& place : places) place.claims.clear();
    // A target in its initial state gets an entry through `at`, which may invalidate references to
    // other places. Claims on the same place keep their order.
    for (const ShardClaim& claim : claims) at(claim.targetShardID).claims.push_back(claim);
}
