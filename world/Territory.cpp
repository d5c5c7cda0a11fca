#include "world/Territory.h"

#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"

#include <algorithm>

using enum ErrorCodes;
using namespace ShardIdentifier;

Territory::Territory(Database& database, const WorldPlan& plan) : m_database(database), m_plan(plan)
{
    m_database.run("CREATE TABLE IF NOT EXISTS places (shardID INTEGER PRIMARY KEY, place TEXT)");
}

OwnedPlace Territory::find(int64_t shardID)
{
    OwnedPlace place;
    if (Database::Rows rows = m_database.rows("SELECT place FROM places WHERE shardID = ?", shardID); rows.next())
        if (!fromJson(rows.text(0), place)) place = {};
    place.shardID = shardID;
    return place;
}

std::vector<OwnedPlace> Territory::all()
{
    const auto [first, end] = m_plan.places();
    std::vector<OwnedPlace> places;
    for (Database::Rows rows = m_database.rows(
             "SELECT place FROM places WHERE shardID >= ? AND shardID < ? ORDER BY shardID", first, end);
         rows.next();)
        if (!fromJson(rows.text(0), places.emplace_back())) places.pop_back();
    return places;
}

void Territory::save(const OwnedPlace& place)
{
    m_database.run("INSERT OR REPLACE INTO places (shardID, place) VALUES (?, ?)", place.shardID, toJson(place));
}

namespace {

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
    for (const OwnedPlace& place : world.territory.all())
        if (place.ownerShardID == cityShardID) area.push_back(place.shardID);
    const auto neighbours = world.map.zoneLinkMap.getNeighbouringShards(area, 1);
    return std::ranges::find(neighbours, target) != neighbours.end();
}

ShardClaim* findClaim(OwnedPlace& place, int64_t cityShardID)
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

void takeNeighbourhood(World& world, int64_t cityShardID, int numPlaces)
{
    for (const int64_t neighbour : world.map.zoneLinkMap.getShardLinks(cityShardID)) {
        if (numPlaces == 0) return;
        OwnedPlace place = world.territory.find(neighbour);
        if (place.ownerShardID > 0 || !isClaimableVillageType(getType(neighbour))) continue;
        place.ownerShardID = cityShardID;
        place.captureIPs = getUnknownTownCaptureCost(neighbour);
        world.territory.save(place);
        --numPlaces;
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
    OwnedPlace place = world.territory.find(target);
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
    world.territory.save(place);
    return kAccepted;
}

ErrorCodes attemptCapture(World& world, Citizen& citizen, const AttemptTownCaptureParams& request,
                          AttemptTownCapture_ReturnData& reply)
{
    OwnedPlace place = world.territory.find(request.targetShardID);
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
    world.territory.save(place);
    return kAccepted;
}

std::vector<ShardClaim> listClaims(World& world)
{
    std::vector<ShardClaim> claims;
    for (const OwnedPlace& place : world.territory.all())
        claims.insert(claims.end(), place.claims.begin(), place.claims.end());
    return claims;
}
