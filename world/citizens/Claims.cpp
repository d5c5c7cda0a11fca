#include "base/Find.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/TownClaims.h"
#include "model/empire/Reach.h"
#include "model/records/LegionCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Explorers.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/MapDistance.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "world/citizens/Companions.h"
#include "world/citizens/Correspondence.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Occasions.h"
#include "world/citizens/Turn.h"
#include "world/empire/Territory.h"
#include "world/news/Reports.h"
#include "world/war/CityAttacks.h"
#include "world/war/Legions.h"

#include <algorithm>
#include <array>

namespace {

constexpr auto kGuardTime = 12h;
constexpr auto kTimeToAnswer = 12h;      // for the owner of a besieged place
constexpr auto kLongestSiege = 5 * 24h;  // then the legion goes home

/// Returns how many places no simulated citizen takes from a city. Rome has only six places for all its cities, and
/// cities without players may lose theirs sooner, so that something changes from the first weeks on.
size_t countSparedPlaces(World& world, int64_t cityShardID)
{
    return world.map.levelOf(cityShardID) == kRome || listPersonsIn(world, cityShardID).empty() ? 1 : 3;
}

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
    if (isInCity(legion)) leadOut(turn.world, legion);
    const MoveLegionParams order{.legionID = legion.legionID, .targetShardID = target, .asFriend = asFriend};
    return turn.call(order).Success;
}

/// Spends imperial points of the city on a place.
void spendPoints(Turn& turn, int64_t cityShardID, int64_t placeID, int points)
{
    points = std::min(points, int(turn.citizen.imperialPoints()));
    if (points > 0)
        turn.call(SpendIPOnTownClaimParams{.currentShardID = cityShardID, .targetShardID = placeID, .numIPs = points});
}

/// Returns whether the citizen may fight the players of a city for their places. Those who are much weaker are spared.
bool mayChallenge(const Turn& turn, int64_t cityShardID)
{
    return std::ranges::all_of(listPersonsIn(turn.world, cityShardID), [&](int64_t userID) {
        return turn.mayHarm(userID) && turn.citizen.rank * 2 <= turn.world.citizens.read(userID)->rank * 3;
    });
}

/// Returns whether the owner's legions can defend the place. Those of Rome can't go to the homeland.
bool canDefend(const World& world, int64_t owner, int64_t placeID)
{
    return world.map.levelOf(owner) != kRome || world.map.levelOf(placeID) != kHomeland;
}

/// Returns whether the city may take the place from its owner, and from other cities that have begun to claim it. Both
/// may have changed since the legion left.
bool mayTake(const Turn& turn, int64_t cityShardID, int64_t placeID)
{
    const Places& places = turn.world.places;
    const Place* place = places.find(placeID);
    if (!place) return true;
    const int64_t owner = place->ownerShardID;
    const int32_t alliance = places.allianceOf(cityShardID);
    const bool isAllys = alliance > 0 && places.allianceOf(owner) == alliance;
    if (isAllys || (owner > 0 && (places.ownedBy(owner).size() <= countSparedPlaces(turn.world, owner) ||
                                  !mayChallenge(turn, owner) || !canDefend(turn.world, owner, placeID))))
        return false;
    return std::ranges::all_of(place->claims, [&](const ShardClaim& claim) {
        return claim.claimerShardID == cityShardID || mayChallenge(turn, claim.claimerShardID);
    });
}

/// Returns whether players whom the citizen spares live so near that their collectors can go to the place and return
/// within a day. If a city of another house took the place, these collectors would be turned away.
bool isNeededByPlayers(const Turn& turn, int64_t placeID)
{
    World& world = turn.world;
    return std::ranges::any_of(world.places.places, [&](const Place& city) {
        if (city.residents.empty()) return false;
        const int secondsThere = CalcExplorerDistanceInSeconds(getExactMapDistance(city.shardID, placeID), placeID,
                                                               /*speedResearchLevel=*/0, /*speedCard=*/nullptr,
                                                               world.settings().currentEpoch);
        return secondsThere * 1s <= 12h &&
               !std::ranges::all_of(listPersonsIn(world, city.shardID),
                                    [&](int64_t resident) { return turn.mayHarm(resident); });
    });
}

/// Returns whether so few places of the province are free that they are left to newcomers.
bool isCrowded(const World& world, int64_t placeID)
{
    constexpr int kOneIn = 3;  // stays free
    const int provinceID = world.map.provinceOf(placeID);
    int all = 0;
    int free = 0;
    const auto count = [&](int64_t shardID, int provinceOfPlace) {
        if (provinceOfPlace != provinceID ||
            !ShardIdentifier::isClaimableVillageType(ShardIdentifier::getType(shardID)))
            return;
        ++all;
        free += world.places.ownerOf(shardID) < 1;
    };
    for (const auto& [xyID, place] : world.map.mapData) count(place.shardID, place.provinceID);
    for (const SettlementDefinition& village : world.map.settlementLocations)
        count(village.shardID, village.provinceID);
    return free * kOneIn <= all;
}

/// Returns whether nobody wants the place for now: its owner has just taken it, or players there have just moved in.
bool isInPeace(World& world, const Place& place)
{
    constexpr auto kRest = 7 * 24h;  // else a place would change hands every few days
    if (place.ownerShardID < 1) return false;
    return place.captureProtectionExpiry + kRest > world.now() ||
           std::ranges::any_of(listPersonsIn(world, place.ownerShardID), [&](int64_t userID) {
               return protectedUntil(*world.citizens.read(userID), place.ownerShardID) > world.now();
           });
}

/// Places that the city would like to take, and how many days pass on average until it tries.
struct Wanted {
    int days = 1;
    std::vector<int64_t> places;
};

/// Returns what the city wants: first the places in its province that belong to a foreign city, then a free one, then
/// those of neighbours who have at least half as many places as it has itself.
std::array<Wanted, 3> listWantedPlaces(Turn& turn, int64_t cityShardID)
{
    World& world = turn.world;
    const auto isPossible = [&](int64_t placeID) {
        return !isInPeace(world, world.places.stateOf(placeID)) && canDefend(world, cityShardID, placeID) &&
               canClaimNow(world, turn.citizen, cityShardID, placeID) && mayTake(turn, cityShardID, placeID);
    };
    const int ownProvince = world.map.provinceOf(cityShardID);
    const size_t numOwned = world.places.ownedBy(cityShardID).size();
    Wanted ofForeigners{.days = 4};
    Wanted free{.days = 5};
    Wanted ofNeighbours{.days = 6};
    for (const int64_t placeID : listPlacesOfNeighbours(world, cityShardID)) {
        if (!isPossible(placeID)) continue;
        const int64_t owner = world.places.ownerOf(placeID);
        const bool isForeign =
            world.map.provinceOf(placeID) == ownProvince && world.map.provinceOf(owner) != ownProvince;
        if (isForeign) ofForeigners.places.push_back(placeID);
        else if (world.places.ownedBy(owner).size() * 2 >= numOwned) ofNeighbours.places.push_back(placeID);
    }
    if (numOwned < countWantedPlaces(turn.citizen)) {
        const bool isForPlayers = !listPersonsIn(world, cityShardID).empty();
        const std::vector<int64_t> freePlaces = listFreePlaces(world, cityShardID);
        const auto* best = findWhere(freePlaces, [&](int64_t placeID) {
            return isPossible(placeID) && !isCrowded(world, placeID) &&
                   (isForPlayers || !isNeededByPlayers(turn, placeID));
        });
        // Some cities of Rome border on nothing else that their legions can reach.
        const auto isFreeCapital = [&](int64_t placeID) {
            return ShardIdentifier::isCapitalShard(placeID) && world.places.ownerOf(placeID) < 1 && isPossible(placeID);
        };
        if (best) free.places = {*best};
        else if (ShardIdentifier::isRome(cityShardID))
            free.places = allWhere(world.map.zoneLinkMap.getShardLinks(cityShardID), isFreeCapital);
    }
    return {ofForeigners, free, ofNeighbours};
}

/// Claims the place before which the legion stands as an enemy, and takes it when its owner has had time to answer.
/// Returns whether the legion has nothing more to do there.
bool besiege(Turn& turn, const Legion& legion, int64_t cityShardID)
{
    World& world = turn.world;
    const DateTime now = world.now();
    const int64_t placeID = legion.destShard;
    const int64_t owner = world.places.ownerOf(placeID);
    const bool isBeaten = !isAlive(legion);
    if (isBeaten || legion.arrivalTime + kLongestSiege <= now) return true;
    // A legion that comes too late to guard the place, or to claim it first, leaves it in peace.
    constexpr auto kProtection = GameSettings::BARB_TOWN_CAPTURE_PROTECTION_TIME_IN_SEC * 1s;
    if (world.places.stateOf(placeID).captureProtectionExpiry > legion.startTime + kProtection) return true;
    if (!mayTake(turn, cityShardID, placeID)) return !turn.isPeaceful();  // a later turn may be less peaceful
    const bool concernsPlayers = !listPersonsIn(world, owner).empty();
    const DateTime answerDue =
        concernsPlayers ? world.clock.endOf(legion.arrivalTime, kTimeToAnswer) : legion.arrivalTime + kTimeToAnswer;
    const bool canTake = owner < 1 || answerDue <= now;
    if (canTake && !turn.isPeaceful()) {
        const Encounter encounter = fightEnemyBeforePlace(turn, legion);
        if (encounter != Encounter::NoEnemy) return encounter == Encounter::Defeat;
    }
    // What the claim exceeds the price by holds the place afterwards.
    const int missing = countMissingPoints(world.places.stateOf(placeID), cityShardID);
    spendPoints(turn, cityShardID, placeID, missing + getUnknownTownCaptureCost(placeID) - 1);
    return canTake && turn.call(AttemptTownCaptureParams{.currentShardID = cityShardID, .targetShardID = placeID})
                          .captureSucceeded;
}

/// Strengthens the claim to a place of the city. Returns whether the legion has guarded it for long enough.
bool guard(Turn& turn, const Legion& legion, int64_t cityShardID)
{
    const int64_t placeID = legion.destShard;
    if (const Place* place = turn.world.places.find(placeID))
        spendPoints(turn, cityShardID, placeID, getUnknownTownCaptureCost(placeID) - place->captureIPs);
    return legion.arrivalTime + kGuardTime <= turn.world.now();
}

bool isGuarded(const Turn& turn, int64_t placeID)
{
    World& world = turn.world;
    return describeLegionsAt(world.placesAndLegions(), turn.citizen.userID, {}, placeID, world.now()).hasDefenders;
}

/// Returns a place of the city that is in danger and guarded by no other legion; -1 if there is none.
int64_t findPlaceInDanger(const Turn& turn, const std::vector<int64_t>& ownedPlaces)
{
    const auto* place = findWhere(
        ownedPlaces, [&](int64_t placeID) { return isInDanger(turn.world, placeID) && !isGuarded(turn, placeID); });
    return place ? *place : -1;
}

/// Chooses by chance what the city claims today; -1 = nothing.
int64_t choosePlaceToClaim(Turn& turn, int64_t cityShardID)
{
    std::mt19937 random = nextGenerator(turn.world.chance);
    for (const auto& [days, places] : listWantedPlaces(turn, cityShardID))
        if (!places.empty() && random() % uint32_t(days) == 0) return places[random() % places.size()];
    return -1;
}

/// Decides once a day whether the city claims another place. Returns whether the legion has set out for it.
bool setOutToClaim(Turn& turn, Legion& legion, int64_t cityShardID)
{
    bool hasSetOut = false;
    turn.everyDays(1, "claim", [&] {
        const int64_t placeID = choosePlaceToClaim(turn, cityShardID);
        hasSetOut = placeID > 0 && march(turn, legion, placeID, /*asFriend=*/false);
        return true;
    });
    return hasSetOut;
}

/// Sends the legion to a wanted place if players live in the city and it has won nothing for a week. Chance alone may
/// bring nothing for a month, above all on short evenings. Returns whether the legion has set out.
bool setOutToGrow(Turn& turn, Legion& legion, int64_t cityShardID)
{
    constexpr auto kLongestPause = 7 * 24h;
    World& world = turn.world;
    const bool hasGrown = std::ranges::any_of(world.places.ownedBy(cityShardID), [&](int64_t placeID) {
        return world.places.at(placeID).captureProtectionExpiry + kLongestPause > world.now();
    });
    if (hasGrown || listPersonsIn(world, cityShardID).empty()) return false;
    const auto& [ofForeigners, free, ofNeighbours] = listWantedPlaces(turn, cityShardID);
    const size_t choice = nextGenerator(world.chance)();  // another place may have a weaker guard
    for (const auto* places : {&free.places, &ofForeigners.places, &ofNeighbours.places})  // nobody defends free ones
        if (!places->empty()) return march(turn, legion, (*places)[choice % places->size()], /*asFriend=*/false);
    return false;
}

/// Sends the legion to a place of the empire map that a player besieges whose friend the citizen is. There it adds the
/// citizen's imperial points to the city's claim. Returns whether it has set out.
bool joinFriendsSiege(Turn& turn, Legion& legion, int64_t cityShardID)
{
    World& world = turn.world;
    for (Citizen* person : personsWith(world, turn.citizen, &Companions::friendID))
        for (const Legion& besieger : person->legions) {
            const int64_t placeID = besieger.destShard;
            const bool isBesieging = besieger.homeShard == cityShardID && besieger.hostile && isAlive(besieger) &&
                                     Places::standsAt(besieger, placeID, world.now());
            if (!isBesieging || ShardIdentifier::isPlayerShard(placeID) || !mayTake(turn, cityShardID, placeID) ||
                !canClaimFrom(world.places, world.map, cityShardID, placeID))
                continue;
            if (!march(turn, legion, placeID, /*asFriend=*/false)) continue;
            writeLetter(turn, *person, neighbourText("FriendTitle"), nextText(*person, "FriendSiege"));
            return true;
        }
    return false;
}

/// Gives the city what it would have taken while the server didn't run. Its legion only marches for the last day.
void makeUpForClaims(Turn& turn, int64_t cityShardID)
{
    constexpr int64_t kMaxDays = 60;
    const std::vector<Absence>& absences = turn.world.clock.calendar.absences;
    const int64_t days = absences.empty() ? 0 : std::min(absences.back().length() / 24h, kMaxDays);
    for (int64_t day = 1; day < days; ++day)
        if (const int64_t placeID = choosePlaceToClaim(turn, cityShardID); placeID > 0 && !isGuarded(turn, placeID)) {
            const Place former = turn.world.places.stateOf(placeID);
            turn.citizen.spendImperialPoints(countMissingPoints(former, cityShardID));
            const int loss = pointsToExceed(former);
            Report facts = describeClaim(former.ownerShardID, loss + 1, loss);
            setOther(facts, turn.citizen);
            giveTo(turn.world, cityShardID, placeID);
            turn.world.places.at(placeID).captureProtectionExpiry = turn.world.now();
            const ReportTypes type = claimReportType(placeID, /*isAttacker=*/true, /*isTaken=*/true);
            reportToResidents(turn.world, cityShardID, type, placeID, facts);
        }
}

}

/// Lets the city take places and guard its own. Its legion marches there and back on the empire map, and stands before
/// a place for some time. This goes on when a player has the city's highest rank, as players may be away.
void claimPlaces(Turn& turn)
{
    Citizen& citizen = turn.citizen;
    const int64_t cityShardID = homeOf(citizen);
    if (cityShardID < 1 || citizen.legions.empty()) return;
    const bool isResponsible = turn.representsNeighbours();
    if (isResponsible && turn.isPeaceful()) makeUpForClaims(turn, cityShardID);
    Legion& legion = citizen.legions.front();
    const bool isAtHome = isInCity(legion);
    const auto goHome = [&] { march(turn, legion, legion.homeShard, /*asFriend=*/true); };
    if (!isAtHome) {
        if (isMarching(legion, turn.world.now())) return;
        if (legion.destShard == legion.homeShard) return enterHomeCity(turn, legion);
        if (legion.hostile) {
            if (besiege(turn, legion, cityShardID)) goHome();
            return;
        }
    }
    if (isAtHome && !turn.isPeaceful() &&
        turn.everyDays(3, "siege of a friend", [&] { return joinFriendsSiege(turn, legion, cityShardID); }))
        return;
    const std::vector<int64_t> ownedPlaces = turn.world.places.ownedBy(cityShardID);
    const int64_t placeInDanger = isResponsible ? findPlaceInDanger(turn, ownedPlaces) : -1;
    const auto setOutToGuard = [&](int64_t placeID) {
        return legion.destShard != placeID && march(turn, legion, placeID, /*asFriend=*/true);
    };
    bool hasSetOut = false;
    if (placeInDanger > 0) hasSetOut = turn.everyDays(1, "defence", [&] { return setOutToGuard(placeInDanger); });
    else if (isResponsible)
        hasSetOut =
            setOutToGrow(turn, legion, cityShardID) || (!turn.isPeaceful() && setOutToClaim(turn, legion, cityShardID));
    if (hasSetOut) return;
    if (!isAtHome) {
        if (guard(turn, legion, cityShardID)) goHome();
    } else if (isResponsible && !ownedPlaces.empty()) {
        const auto day = size_t(turn.world.now().day());
        turn.everyDays(1, "watch", [&] { return setOutToGuard(ownedPlaces[day % ownedPlaces.size()]); });
    }
}
