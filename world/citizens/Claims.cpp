#include "model/empire/Reach.h"
#include "model/records/LegionCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/EmpireMapEnums.h"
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
        turn.call(MoveLegionParams{.legionID = legion.legionID, .targetShardID = toInt(StrongholdEntryPoint::North)});
    } else {
        legion.currentShard = legion.activeShard = legion.homeShard;
        legion.startShard = legion.destShard = -1;
    }
}

/// Spends imperial points of the city on a claim.
bool stake(Turn& turn, int64_t city, int64_t place, int points)
{
    SpendIPOnTownClaimParams claim{.currentShardID = city, .targetShardID = place, .numIPs = points};
    return points > 0 && turn.call(claim).Success;
}

/// Returns whether the place may be taken from its owner, which may have changed since the legion left.
bool mayTake(const Turn& turn, int64_t place)
{
    return std::ranges::all_of(listPersonsIn(turn.world, turn.world.places.ownerOf(place)),
                               [&](int64_t owner) { return turn.mayHarm(owner); });
}

/// Claims the free place that the legion has reached, or strengthens the claim to one of the city's own.
void claimOrReinforce(Turn& turn, const Legion& legion, int64_t city)
{
    const int64_t placeID = legion.destShard;
    const int cost = getUnknownTownCaptureCost(placeID);
    const Place* place = turn.world.places.find(placeID);
    if (!legion.hostile) {
        if (place) stake(turn, city, placeID, cost - place->captureIPs);
    } else if (mayTake(turn, placeID) && stake(turn, city, placeID, cost)) {
        turn.call(AttemptTownCaptureParams{.currentShardID = city, .targetShardID = placeID});
    }
}

}

/// Lets the city take one free place a week, up to kPlacesForACity, and guard one of its places each day. The legion
/// marches there and back on the empire map.
void claimPlaces(Turn& turn)
{
    Citizen& citizen = turn.citizen;
    const int64_t city = citizen.cityData[0].thisShardID;
    if (city <= 0 || citizen.legions.empty() || !turn.representsCity()) return;
    Legion& legion = citizen.legions.front();
    const DateTime now = turn.world.now();
    if (legion.currentShard < 1) {
        if (legion.arrivalTime > now) return;
        if (legion.destShard == legion.homeShard) return enterHomeCity(turn, legion);
        const bool isGuarding = !legion.hostile && legion.arrivalTime + kGuardTime > now;
        claimOrReinforce(turn, legion, city);
        if (!isGuarding) march(turn, legion, legion.homeShard, /*asFriend=*/true);
        return;
    }
    const std::vector<int64_t> owned = turn.world.places.ownedBy(city);
    if (owned.size() < kPlacesForACity)
        turn.everyDays(7, "claim", [&] {
            const World& world = turn.world;
            const std::vector<int64_t> free = listFreePlaces(world, city);
            const auto target = std::ranges::find_if(free, [&](int64_t place) {
                return !isLockedByStronghold(world.places, world.map, place) &&
                       canClaimFrom(world.places, world.map, city, place);
            });
            return target != free.end() && march(turn, legion, *target, /*asFriend=*/false);
        });
    if (legion.currentShard > 0 && !owned.empty())
        turn.everyDays(1, "watch", [&] {
            const auto day = size_t((now - DateTime::fromUnixSeconds(0)) / 24h);
            return march(turn, legion, owned[day % owned.size()], /*asFriend=*/true);
        });
}
