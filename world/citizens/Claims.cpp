#include "base/Find.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/TownClaims.h"
#include "model/empire/Reach.h"
#include "model/records/LegionCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Explorers.h"
#include "model/rules/Legions.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Relocation.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Turn.h"
#include "world/empire/Territory.h"
#include "world/war/Legions.h"

#include <algorithm>

namespace {

constexpr size_t kFewestPlaces = 3;  // no simulated citizen takes them from a city
constexpr auto kGuardTime = 12h;
constexpr auto kTimeToAnswer = 12h;      // for the owner of a besieged place
constexpr auto kLongestSiege = 5 * 24h;  // then the legion goes home

/// Returns how many places the citizen wants for the city.
size_t countWantedPlaces(const Citizen& citizen)
{
    constexpr int kAtFirst = 4;
    constexpr int kRanksPerPlace = 10;
    constexpr int kMost = 10;
    return size_t(std::min(kAtFirst + citizen.rank / kRanksPerPlace, kMost));
}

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
    fillRanks(turn.citizen, legion);
    if (turn.world.cities.isFounded(legion.homeShard)) {
        turn.call(MoveLegionParams{.legionID = legion.legionID, .targetShardID = MoveLegion::kEnterHere});
    } else {
        legion.currentShard = legion.activeShard = legion.homeShard;
        legion.startShard = legion.destShard = -1;
    }
}

/// Spends imperial points of the city on a place.
void spendPoints(Turn& turn, int64_t cityID, int64_t placeID, int points)
{
    points = std::min(points, int(turn.citizen.imperialPoints()));
    if (points > 0)
        turn.call(SpendIPOnTownClaimParams{.currentShardID = cityID, .targetShardID = placeID, .numIPs = points});
}

/// Returns how many points the city's claim to a place lacks.
int countMissingPoints(const World& world, int64_t cityID, int64_t placeID)
{
    const Place* known = world.places.find(placeID);
    const Place place = known ? *known : Place{.shardID = placeID};
    const ShardClaim* claim = findIn(place.claims, cityID, &ShardClaim::claimerShardID);
    return pointsToExceed(place) + 1 - (claim ? claim->numIPs : 0);
}

/// Returns whether the city may take the place from its owner, and from other cities that have begun to claim it. Both
/// may have changed since the legion left.
bool mayTake(const Turn& turn, int64_t cityID, int64_t placeID)
{
    const World& world = turn.world;
    const auto mayHarmCity = [&](int64_t otherCity) {
        return otherCity == cityID || std::ranges::all_of(listPersonsIn(turn.world, otherCity),
                                                          [&](int64_t resident) { return turn.mayHarm(resident); });
    };
    const Place* place = world.places.find(placeID);
    if (!place) return true;
    const bool isLeftAlone =
        place->ownerShardID > 0 && world.places.ownedBy(place->ownerShardID).size() <= kFewestPlaces;
    return !isLeftAlone && mayHarmCity(place->ownerShardID) &&
           std::ranges::all_of(place->claims, mayHarmCity, &ShardClaim::claimerShardID);
}

/// Returns whether players whom the citizen spares live so near that their collectors can go to the place and return
/// within a day. If a city of another house took the place, these collectors would be turned away.
bool isNeededByPlayers(const Turn& turn, int64_t placeID)
{
    World& world = turn.world;
    return std::ranges::any_of(world.places.places, [&](const Place& city) {
        if (city.residents.empty()) return false;
        const int secondsThere =
            CalcExplorerDistanceInSeconds(getExactMapDistance(city.shardID, placeID), placeID,
                                          /*speedResearchLevel=*/0, /*cardsInPlay=*/{}, world.settings().currentEpoch);
        return secondsThere * 1s <= 12h &&
               !std::ranges::all_of(listPersonsIn(world, city.shardID),
                                    [&](int64_t resident) { return turn.mayHarm(resident); });
    });
}

/// Returns whether so few places of the province are free that they are left to newcomers.
bool isCrowded(const World& world, int64_t placeID)
{
    constexpr int kOneIn = 3;  // stays free
    const int provinceID = world.map.getProvinceID(ShardIdentifier::getXYID(placeID));
    int all = 0;
    int free = 0;
    const auto count = [&](int64_t shardID, int itsProvince) {
        if (itsProvince != provinceID || !ShardIdentifier::isClaimableVillageType(ShardIdentifier::getType(shardID)))
            return;
        ++all;
        free += world.places.ownerOf(shardID) < 1;
    };
    for (const auto& [xyID, place] : world.map.mapData) count(world.map.getShardIDFromXY(xyID), place.provinceID);
    for (const SettlementDefinition& village : world.map.settlementLocations)
        count(village.shardID, village.provinceID);
    return free * kOneIn <= all;
}

/// Places that the city would like to take, and how many days pass on average until it tries.
struct Wanted {
    std::vector<int64_t> places;
    int days = 1;
};

/// Returns the places that the city wants most: those in its province that belong to a foreign city, then free ones,
/// then those of neighbours who have as many places as it has itself.
Wanted listWantedPlaces(Turn& turn, int64_t cityID)
{
    World& world = turn.world;
    const auto isPossible = [&](int64_t placeID) {
        return !isLockedByStronghold(world.places, world.map, placeID) &&
               canClaimFrom(world.places, world.map, cityID, placeID) &&
               countMissingPoints(world, cityID, placeID) <= turn.citizen.imperialPoints() &&
               mayTake(turn, cityID, placeID);
    };
    const auto provinceOf = [&](int64_t shardID) { return world.map.getProvinceID(ShardIdentifier::getXYID(shardID)); };
    const int ownProvince = provinceOf(cityID);
    const size_t numOwned = world.places.ownedBy(cityID).size();
    std::vector<int64_t> ofForeigners;
    std::vector<int64_t> ofNeighbours;
    for (const int64_t placeID : listPlacesOfNeighbours(world, cityID)) {
        if (!isPossible(placeID)) continue;
        const int64_t owner = world.places.ownerOf(placeID);
        if (provinceOf(placeID) == ownProvince && provinceOf(owner) != ownProvince) ofForeigners.push_back(placeID);
        else if (world.places.ownedBy(owner).size() >= numOwned) ofNeighbours.push_back(placeID);
    }
    if (!ofForeigners.empty()) return {.places = std::move(ofForeigners), .days = 4};
    if (numOwned < countWantedPlaces(turn.citizen)) {
        const bool isForPlayers = !listPersonsIn(world, cityID).empty();
        for (const int64_t placeID : listFreePlaces(world, cityID))
            if (isPossible(placeID) && !isCrowded(world, placeID) &&
                (isForPlayers || !isNeededByPlayers(turn, placeID)))
                return {.places = {placeID}, .days = 5};
    }
    return {.places = std::move(ofNeighbours), .days = 20};
}

/// Claims the place before which the legion stands as an enemy, and takes it when its owner has had time to answer.
/// Returns whether the legion has nothing more to do there.
bool besiege(Turn& turn, const Legion& legion, int64_t cityID)
{
    World& world = turn.world;
    const DateTime now = world.now();
    const int64_t placeID = legion.destShard;
    const int64_t owner = world.places.ownerOf(placeID);
    const bool isBeaten = !IsFortHealthPercentAbove0AndThusLegionIsAlive(legion);
    if (isBeaten || legion.arrivalTime + kLongestSiege <= now) return true;
    if (!mayTake(turn, cityID, placeID)) return !turn.isPeaceful();  // in a peaceful turn this may be only for now
    if (owner > 0)
        turn.everyDays(1, "siege", [&] {
            Report facts;
            facts.reportData1 = world.places.find(placeID)->captureIPs;
            reportToResidents(world, owner, typeOf(MoreReportTypes::Place_Besieged), placeID, facts);
            return true;
        });
    spendPoints(turn, cityID, placeID, countMissingPoints(world, cityID, placeID));
    const bool concernsPlayers = !listPersonsIn(world, owner).empty();
    const DateTime answerDue =
        concernsPlayers ? world.clock.endOf(legion.arrivalTime, kTimeToAnswer) : legion.arrivalTime + kTimeToAnswer;
    return (owner < 1 || answerDue <= now) &&
           turn.call(AttemptTownCaptureParams{.currentShardID = cityID, .targetShardID = placeID}).captureSucceeded;
}

/// Strengthens the claim to a place of the city. Returns whether the legion has guarded it for long enough.
bool guard(Turn& turn, const Legion& legion, int64_t cityID)
{
    const int64_t placeID = legion.destShard;
    if (const Place* place = turn.world.places.find(placeID))
        spendPoints(turn, cityID, placeID, getUnknownTownCaptureCost(placeID) - place->captureIPs);
    return legion.arrivalTime + kGuardTime <= turn.world.now();
}

/// Chooses the place that the city's legion guards today: a besieged one, otherwise each in turn.
int64_t choosePlaceToGuard(World& world, const std::vector<int64_t>& ownedPlaces)
{
    const Places& places = world.placesAndLegions();
    const auto besieged = std::ranges::find_if(ownedPlaces, [&](int64_t placeID) {
        return places.isHostileLegionBlockingGloryCollection(placeID, world.now());
    });
    if (besieged != ownedPlaces.end()) return *besieged;
    const auto day = size_t(world.now().sinceYearOne() / 24h);
    return ownedPlaces[day % ownedPlaces.size()];
}

}

/// Lets the city take places and guard its own. Its legion marches there and back on the empire map, and stands before
/// a place for some time. This goes on when a player has the city's highest rank, as players may be away.
void claimPlaces(Turn& turn)
{
    Citizen& citizen = turn.citizen;
    const int64_t cityID = citizen.cityData[0].thisShardID;
    if (cityID <= 0 || citizen.legions.empty()) return;
    Legion& legion = citizen.legions.front();
    if (legion.currentShard < 1) {  // on the empire map
        if (legion.arrivalTime > turn.world.now()) return;
        if (legion.destShard == legion.homeShard) return enterHomeCity(turn, legion);
        const bool isDone = legion.hostile ? besiege(turn, legion, cityID) : guard(turn, legion, cityID);
        if (isDone) march(turn, legion, legion.homeShard, /*asFriend=*/true);
        return;
    }
    if (!turn.representsNeighbours()) return;
    turn.everyDays(1, "claim", [&] {
        const Wanted wanted = listWantedPlaces(turn, cityID);
        std::mt19937 random = nextGenerator(turn.world.chance);
        // In a peaceful turn the places of players are left out, so the city decides once more on the same day.
        if (wanted.places.empty() || int(random() % uint32_t(wanted.days)) > 0) return !turn.isPeaceful();
        const int64_t target = wanted.places[random() % wanted.places.size()];
        march(turn, legion, target, /*asFriend=*/false);
        return true;
    });
    const bool isStillHome = legion.currentShard > 0;  // it may just have left to claim a place
    const std::vector<int64_t> ownedPlaces = turn.world.places.ownedBy(cityID);
    if (isStillHome && !ownedPlaces.empty())
        turn.everyDays(1, "watch", [&] {
            return march(turn, legion, choosePlaceToGuard(turn.world, ownedPlaces), /*asFriend=*/true);
        });
}
