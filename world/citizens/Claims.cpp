#include "model/actions/LegionOrders.h"
#include "model/empire/Reach.h"
#include "model/records/LegionCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Explorers.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Relocation.h"
#include "world/citizens/Turn.h"
#include "world/empire/Territory.h"
#include "world/war/Legions.h"

#include <algorithm>

namespace {

constexpr size_t kPlacesForACity = 6;
constexpr auto kGuardTime = 12h;

/// Sends the legion to a place. It leaves the city directly, as the barbarian camps in the suburb would bar its way.
bool march(Turn& turn, Legion& legion, int64_t target, bool asFriend)
{
    if (legion.currentShard > 0) leadOut(turn.world, legion);
    MoveLegionParams order{.legionID = legion.legionID, .targetShardID = target, .asFriend = asFriend};
    return turn.call(order).Success;
}

/// Restores the legion's strength and leads it into its city, on the map if the city is founded.
void enterHomeCity(Turn& turn, Legion& legion)
{
    for (Cohort_FormationSetup& cohort : *legion.formations) cohort.currentOccupancy = cohort.softCap;
    legion.healthPercent = legion.fortHealthPercent = 100;
    if (turn.world.cities.isFounded(legion.homeShard)) {
        turn.call(MoveLegionParams{.legionID = legion.legionID, .targetShardID = MoveLegion::kEnterHere});
    } else {
        legion.currentShard = legion.activeShard = legion.homeShard;
        legion.startShard = legion.destShard = -1;
    }
}

/// Spends imperial points of the city on a claim.
bool spendOnClaim(Turn& turn, int64_t cityID, int64_t placeID, int points)
{
    SpendIPOnTownClaimParams claim{.currentShardID = cityID, .targetShardID = placeID, .numIPs = points};
    return points > 0 && turn.call(claim).Success;
}

/// Returns whether the city may take the place from its owner, and from other cities that have begun to claim it. Both
/// may have changed since the legion left.
bool mayTake(const Turn& turn, int64_t cityID, int64_t placeID)
{
    const auto mayHarmCity = [&](int64_t otherCity) {
        return otherCity == cityID || std::ranges::all_of(listPersonsIn(turn.world, otherCity),
                                                          [&](int64_t resident) { return turn.mayHarm(resident); });
    };
    const Place* place = turn.world.places.find(placeID);
    return !place || (mayHarmCity(place->ownerShardID) &&
                      std::ranges::all_of(place->claims, mayHarmCity, &ShardClaim::claimerShardID));
}

/// Returns whether players live so near that their collectors can go to the place and return within a day. If a city of
/// another house took the place, these collectors would be turned away.
bool isNearPlayers(World& world, int64_t placeID)
{
    return std::ranges::any_of(world.places.places, [&](const Place& city) {
        if (city.residents.empty()) return false;
        const int secondsThere =
            CalcExplorerDistanceInSeconds(getExactMapDistance(city.shardID, placeID), placeID,
                                          /*speedResearchLevel=*/0, /*cardsInPlay=*/{}, world.settings().currentEpoch);
        return secondsThere * 1s <= 12h && !listPersonsIn(world, city.shardID).empty();
    });
}

/// Claims the free place that the legion has reached, or strengthens the claim to one of the city's own.
void claimOrReinforce(Turn& turn, const Legion& legion, int64_t cityID)
{
    const int64_t placeID = legion.destShard;
    const int priceOfFreePlace = getUnknownTownCaptureCost(placeID);
    const Place* place = turn.world.places.find(placeID);
    if (!legion.hostile) {  // the place belongs to the city
        if (place) spendOnClaim(turn, cityID, placeID, priceOfFreePlace - place->captureIPs);
    } else if (mayTake(turn, cityID, placeID) && spendOnClaim(turn, cityID, placeID, priceOfFreePlace)) {
        turn.call(AttemptTownCaptureParams{.currentShardID = cityID, .targetShardID = placeID});
    }
}

}

/// Lets the city take one free place a week, up to kPlacesForACity, and guard one of its places each day. The legion
/// marches there and back on the empire map. This goes on when a player has the city's highest rank, as players may be
/// away. A city without players leaves places near players to them.
void claimPlaces(Turn& turn)
{
    Citizen& citizen = turn.citizen;
    const int64_t cityID = citizen.cityData[0].thisShardID;
    if (cityID <= 0 || citizen.legions.empty() || !turn.representsNeighbours()) return;
    Legion& legion = citizen.legions.front();
    const DateTime now = turn.world.now();
    if (legion.currentShard < 1) {  // on the empire map
        if (legion.arrivalTime > now) return;
        if (legion.destShard == legion.homeShard) return enterHomeCity(turn, legion);
        const bool isGuarding = !legion.hostile && legion.arrivalTime + kGuardTime > now;
        claimOrReinforce(turn, legion, cityID);
        if (!isGuarding) march(turn, legion, legion.homeShard, /*asFriend=*/true);
        return;
    }
    const std::vector<int64_t> ownedPlaces = turn.world.places.ownedBy(cityID);
    if (ownedPlaces.size() < kPlacesForACity)
        turn.everyDays(7, "claim", [&] {
            World& world = turn.world;
            const bool isForPlayers = !listPersonsIn(world, cityID).empty();
            const std::vector<int64_t> freePlaces = listFreePlaces(world, cityID);
            const auto target = std::ranges::find_if(freePlaces, [&](int64_t placeID) {
                return !isLockedByStronghold(world.places, world.map, placeID) && mayTake(turn, cityID, placeID) &&
                       canClaimFrom(world.places, world.map, cityID, placeID) &&
                       (isForPlayers || !isNearPlayers(world, placeID));
            });
            return target != freePlaces.end() && march(turn, legion, *target, /*asFriend=*/false);
        });
    const bool isStillHome = legion.currentShard > 0;  // it may just have left to claim a place
    if (isStillHome && !ownedPlaces.empty())
        turn.everyDays(1, "watch", [&] {
            const auto day = size_t((now - DateTime::fromUnixSeconds(0)) / 24h);
            return march(turn, legion, ownedPlaces[day % ownedPlaces.size()], /*asFriend=*/true);
        });
}
