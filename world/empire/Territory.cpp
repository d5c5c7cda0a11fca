/*
 * Decides which places a city can take, carries out changes of owner, and tells residents about
 * claims and sieges. A gift runs from listFreePlaces() through giveTo() to applyOwnerChange(),
 * which brings legions in line with the new owner. Sieges are derived from the legions:
 * nextSiege() says when news is due, and reportSieges() sends it and records in Place::siege what
 * has been told. Both rely on the same rule, so that a report is sent once. The legions in
 * `places` are for searching, while changes are made to those in the players' records.
 */
#include "world/empire/Territory.h"

#include "base/Find.h"
#include "model/actions/TownClaims.h"
#include "model/empire/Reach.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/news/CardReports.h"
#include "world/war/Battles.h"
#include "world/war/Legions.h"
#include "world/war/Travel.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <utility>

using namespace ShardIdentifier;

namespace {

/// Returns the places next to the city and its places.
std::vector<int64_t> listBorderingPlaces(const World& world, int64_t cityShardID)
{
    std::vector<int64_t> area = world.places.ownedBy(cityShardID);
    // With the city itself in the area, a city that owns no places yet has borders too.
    area.push_back(cityShardID);
    return world.map.zoneLinkMap.getNeighbouringShards(area, /*depth=*/1);
}

/// Returns when its owner has to be told that a siege of the place begins or has ended; DateTime::maximum() = never.
DateTime nextNewsOfSiege(const Place& place, const Legion* besieger, DateTime now)
{
    // Without an owner there is nobody to tell.
    if (place.ownerShardID < 1) return DateTime::maximum();
    const DateTime begin = besieger ? besieger->arrivalTime : DateTime::maximum();
    // No siege has been reported yet, so news is due when the first besieger arrives, which may be
    // in the future.
    if (!place.siege) return begin;
    // A reported siege is over when no besieger is left or the first one has yet to arrive. If it
    // is 12:00 and the legion has withdrawn, `begin` is the maximum and news is due now. If a
    // legion has stood there since 11:00, there is no news.
    return begin > now ? now : DateTime::maximum();
}

/// Returns the first legion that besieges each place or will do so, by the place's xyID.
std::map<int32_t, const Legion*> findBesiegers(const Places& places)
{
    // The pointers lead into `places.legions`, so the map must not be used after that list has
    // changed.
    std::map<int32_t, const Legion*> besiegers;
    for (const Legion& legion : places.legions) {
        if (!legion.hostile || isInCity(legion) || !isAlive(legion)) continue;
        // A new entry starts as null and takes the first legion found. Later ones replace it only
        // if they arrive earlier.
        const Legion*& first = besiegers[getXYID(legion.destShard)];
        if (!first || legion.arrivalTime < first->arrivalTime) first = &legion;
    }
    return besiegers;
}

}

// Two stable partitions sort by two criteria, and the later one weighs more. The order is:
// unclaimed and remote, unclaimed but near another city, claimed and remote, claimed and near
// another city. giveFirstPlaces() relies on the best place being in front.
std::vector<int64_t> listFreePlaces(const World& world, int64_t cityShardID)
{
    const auto& links = world.map.zoneLinkMap;
    std::vector<int64_t> freePlaces = allWhere(listBorderingPlaces(world, cityShardID), [&](int64_t place) {
        return isClaimableVillageType(getType(place)) && world.places.ownerOf(place) < 1;
    });
    const auto isNearAnotherCity = [&](int64_t place) {
        return std::ranges::any_of(
            links.getNeighbouringShards(std::vector{place}, /*depth=*/2),
            [&](int64_t neighbour) { return neighbour != cityShardID && world.places.isInhabited(neighbour); });
    };
    // Places near no other city come first, so that each city has room to grow.
    std::ranges::stable_partition(freePlaces, std::not_fn(isNearAnotherCity));
    // The city's own claim doesn't count against a place.
    const auto isClaimedByOthers = [&](int64_t place) {
        return std::ranges::any_of(world.places.stateOf(place).claims,
                                   [=](const ShardClaim& claim) { return claim.claimerShardID != cityShardID; });
    };
    // Claimed places come last, wherever they are.
    std::ranges::stable_partition(freePlaces, std::not_fn(isClaimedByOthers));
    return freePlaces;
}

std::vector<int64_t> listPlacesOfNeighbours(const World& world, int64_t cityShardID)
{
    return allWhere(listBorderingPlaces(world, cityShardID), [&](int64_t place) {
        const int64_t owner = world.places.ownerOf(place);
        return isClaimableShard(place) && owner > 0 && owner != cityShardID;
    });
}

bool canClaimNow(const World& world, const Citizen& citizen, int64_t cityShardID, int64_t placeID)
{
    // The citizen needs only the points that the city's claim still lacks. If 30 are missing, 30
    // imperial points are enough.
    return canClaimFrom(world.places, world.map, cityShardID, placeID) &&
           !world.places.areBarbariansAt(placeID, world.now()) &&
           countMissingPoints(world.places.stateOf(placeID), cityShardID) <= citizen.imperialPoints();
}

std::vector<int64_t> listPersonsIn(World& world, int64_t cityShardID)
{
    std::vector<int64_t> persons;
    // An unknown city yields an empty list, which callers take to mean that nobody has to be told.
    if (const Place* city = world.places.find(cityShardID))
        for (const ShardOccupancyData& resident : city->residents)
            if (world.citizens.isPerson(resident.userID)) persons.push_back(resident.userID);
    return persons;
}

bool isInDanger(World& world, int64_t placeID)
{
    const Places& places = world.placesAndLegions();
    return places.isHostileLegionBlockingGloryCollection(placeID, world.now()) ||
           std::ranges::any_of(places.invasions,
                               [&](const ClientInvasionData& army) { return threatens(army, placeID); });
}

// `facts` is a copy, so the type and place filled in here don't show in the caller's report.
void reportToResident(World& world, Citizen& reader, ReportTypes type, int64_t placeID, Report facts)
{
    facts.reportType = type;
    facts.shardID = placeID;  // named in the list of reports
    world.reports.writeNews(reader, facts, world.now());
}

// Without an `actor` all persons in the city get the report; otherwise the actor is left out.
void reportToResidents(World& world, int64_t cityShardID, ReportTypes type, int64_t placeID, Report facts,
                       const Citizen* actor)
{
    for (const int64_t userID : listPersonsIn(world, cityShardID))
        if (!actor || userID != actor->userID)
            reportToResident(world, *world.citizens.find(userID), type, placeID, facts);
}

void reportAttack(World& world, const Place& place, ReportTypes type, int formerPoints, int64_t attackerID)
{
    // The loss is what remains of `formerPoints` after subtracting the present points: 50 before
    // and 42 now give 8. When a siege begins both are equal and the loss is 0. A place that has
    // gained points also shows 0.
    Report facts{.mapY = 0,  // no position: the points that the attacker has lost
                 .reportData1 = formerPoints,
                 .reportData2 = std::max(0, formerPoints - place.captureIPs)};
    // The attacker may have no record any more; then the report names nobody.
    if (const Citizen* attacker = world.citizens.read(attackerID)) setOther(facts, *attacker);
    reportToResidents(world, place.ownerShardID, type, place.shardID, facts);
}

ReportTypes claimReportType(int64_t placeID, bool isAttacker, bool isTaken)
{
    using enum ReportTypes;
    // The types for villages serve as the default for places that are none of the kinds below.
    struct {
        ReportTypes taken;
        ReportTypes notTaken;
        ReportTypes lost;
        ReportTypes defended;
    } types{Village_Claim_Attack_Success, Village_Claim_Attack_Fail, Village_Claim_Defend_Fail,
            Village_Claim_Defend_Success};
    if (isCapitalShard(placeID))
        types = {Capital_Claim_Attack_Success, typeOf(MoreReportTypes::Capital_Claim_Attack_Fail),
                 Capital_Claim_Defend_Fail, typeOf(MoreReportTypes::Capital_Claim_Defend_Success)};
    else if (isBarbarianStrongholdShard(placeID))
        types = {Strongholds_Claim_Attack_Success, Strongholds_Claim_Attack_Fail, Strongholds_Claim_Defend_Fail,
                 Strongholds_Claim_Defend_Success};
    else if (isResourceShard(placeID))
        types = {Town_Claim_Attack_Success, Town_Claim_Attack_Fail, Town_Claim_Defend_Fail, Town_Claim_Defend_Success};
    // `isTaken` has the same meaning for both sides: true gives the attacker `taken` and the
    // defender `lost`.
    if (isAttacker) return isTaken ? types.taken : types.notTaken;
    return isTaken ? types.lost : types.defended;
}

Report describeClaim(int64_t formerOwner, int claimPoints, int loss)
{
    // The client reads the place's points and their loss from `reportData`, the attacker's from `mapX` and `mapY`. A
    // place without an owner has a price, but no points in defence.
    Report facts;
    // For an owner's place with `claimPoints` 40 and `loss` 30, both fields are 30, `mapX` is 40
    // and `mapY` is 30. Without an owner both fields are 0, while `mapX` and `mapY` stay the same.
    facts.reportData1 = facts.reportData2 = formerOwner > 0 ? loss : 0;
    facts.mapX = claimPoints;
    facts.mapY = loss;
    if (formerOwner > 0) facts.dataString = std::to_string(formerOwner);
    return facts;
}

void applyOwnerChange(World& world, int64_t placeID, int64_t formerOwner)
{
    // The new owner must already be entered in the place, as giveTo() does.
    const int64_t ownerCity = world.places.ownerOf(placeID);
    world.places.at(placeID).IPDecayCount = 0;
    // If the siege stayed recorded, reportSieges() would tell the new owner of a successful
    // defence once the besieger is gone.
    world.places.at(placeID).siege.reset();
    const auto isThisPlace = [&](int64_t shardID) { return isSamePlace(shardID, placeID); };
    const auto isConcerned = [&](const Legion& legion) {
        return isThisPlace(legion.currentShard) ||
               (!isInCity(legion) && (isThisPlace(legion.destShard) || isThisPlace(legion.startShard)));
    };
    // The set names each player once, however many of their legions are concerned.
    std::set<int64_t> userIDs;  // of players with concerned legions
    for (const Legion& legion : world.placesAndLegions().legions)
        if (isConcerned(legion)) userIDs.insert(legion.UserID);
    for (const int64_t userID : userIDs) {
        Citizen& player = *world.citizens.find(userID);
        for (Legion& legion : player.legions) {
            if (!isConcerned(legion)) continue;
            const bool isEnemy = !world.places.isFriendOf(ownerCity, legion);
            // Friends of the new owner have to leave too; only legions at home in the owner's city
            // and those in battle stay.
            if (legion.homeShard != ownerCity && isThisPlace(legion.currentShard) &&
                !isInBattle(player, legion, world.now()))
                leadOut(world, legion);
            if (isThisPlace(legion.startShard)) recordHostilityAtStart(player, legion, isEnemy);
            // This works in both directions: an enemy of the former owner can become a friend, and
            // a guest an enemy.
            if (isThisPlace(legion.currentShard) || isThisPlace(legion.destShard)) legion.hostile = isEnemy;
        }
    }
    clearTownCardOwners(world, placeID, formerOwner);
}

void leaveLostPlace(World& world, Legion& legion)
{
    const int64_t place = legion.currentShard;
    // The rule of applyOwnerChange() for a single legion, but without asking whether it is in
    // battle.
    if (place > 0 && isClaimableShard(place) && world.places.ownerOf(place) != legion.homeShard) leadOut(world, legion);
}

DateTime nextSiege(const World& world)
{
    const auto besiegers = findBesiegers(world.places);
    return earliestTime(world.places.places, [&](const Place& place) {
        return nextNewsOfSiege(place, valueFor(besiegers, getXYID(place.shardID)), world.now());
    });
}

void reportSieges(World& world)
{
    const DateTime now = world.now();
    Places& places = world.placesAndLegions();
    const auto besiegers = findBesiegers(places);
    for (Place& place : places.places) {
        const Legion* besieger = valueFor(besiegers, getXYID(place.shardID));
        if (nextNewsOfSiege(place, besieger, now) > now) continue;
        // News is due here only if a besieger has arrived, so `besieger` isn't null in this
        // branch.
        if (!place.siege) {
            // The points at the start are kept so that the report at the end can give the loss of
            // the whole siege.
            place.siege = Siege{.besiegerID = besieger->UserID, .points = place.captureIPs};
            reportAttack(world, place, typeOf(MoreReportTypes::Place_Besieged), place.captureIPs, besieger->UserID);
        } else {
            reportAttack(world, place, claimReportType(place.shardID, /*isAttacker=*/false, /*isTaken=*/false),
                         place.siege->points, place.siege->besiegerID);
            // Only after the report, which reads the besieger and points from the siege.
            place.siege.reset();
        }
    }
}

void wearDownBesiegedPlaces(World& world)
{
    const DateTime now = world.now();
    Places& places = world.placesAndLegions();
    const auto besiegers = findBesiegers(places);
    for (Place& place : places.places) {
        if (!canBeBesieged(place)) continue;
        const int decay = getIPDecay(places, place, now);
        place.nextIPDecay = now + kTimeBetweenDecays;
        // Counts decays in a row, and starts again at 0 after a turn without one. getIPDecay()
        // above still sees the former count.
        place.IPDecayCount = decay > 0 ? place.IPDecayCount + 1 : 0;
        place.captureIPs -= decay;
        // Adding the decay restores the points from before: 50 less 5 leaves 45, and the report
        // gets 50. at() throws if the place has no besieger, so a decay requires one.
        if (decay > 0)
            reportAttack(world, place, typeOf(MoreReportTypes::Place_Besieged), place.captureIPs + decay,
                         besiegers.at(getXYID(place.shardID))->UserID);
    }
}

void extendPlacesProtection(World& world, const Absence& absence)
{
    // Protection that had run out before the absence isn't revived, and places of cities without
    // persons gain nothing.
    for (Place& place : world.places.places)
        if (place.captureProtectionExpiry > absence.from && !listPersonsIn(world, place.ownerShardID).empty())
            place.captureProtectionExpiry = absence.postpone(place.captureProtectionExpiry);
}

void giveTo(World& world, int64_t cityShardID, int64_t placeID)
{
    Place& place = world.places.at(placeID);
    // The owner is set first, because applyOwnerChange() reads it from the place. The claims of
    // other cities remain.
    const int64_t formerOwner = std::exchange(place.ownerShardID, cityShardID);
    place.captureIPs = getUnknownTownCaptureCost(placeID);
    eraseFrom(place.claims, cityShardID, &ShardClaim::claimerShardID);  // its points are spent
    applyOwnerChange(world, placeID, formerOwner);
}

void giveFirstPlaces(World& world, int64_t cityShardID)
{
    // Counts from what the city already owns, so a repeated call only fills up what is missing.
    for (int taken = int(world.places.ownedBy(cityShardID).size()); taken < kFirstPlacesOfACity; ++taken) {
        // Listed anew each time, as every place gained moves the city's borders and may open up
        // further places.
        const std::vector<int64_t> freePlaces = listFreePlaces(world, cityShardID);
        if (freePlaces.empty()) return;
        giveTo(world, cityShardID, freePlaces.front());
    }
}
