#include "world/war/Invasions.h"

#include "base/Find.h"
#include "model/city/Threats.h"
#include "model/empire/Reach.h"
#include "model/rules/Belongings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Invasions.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/Relocation.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/empire/Territory.h"

#include <algorithm>
#include <utility>

using namespace GameSettings;
using namespace ShardIdentifier;

namespace {

// In the homeland armies are as weak as its residents.
constexpr int kArmiesInHomeland = 8;
int strengthInHomeland(int highestRank)
{
    constexpr int kLowestStrength = 2;
    constexpr int kRanksPerStrength = 10;
    return kLowestStrength + highestRank / kRanksPerStrength;
}

/// Returns when the place sends its next raid; DateTime::maximum() if it is no stronghold or plans none.
DateTime raidTimeOf(const Place& place)
{
    const bool isPlanned = isBarbarianStrongholdShard(place.shardID) && place.state != strongholdState::pacified &&
                           place.strongholdNextInvasion != DateTime();
    return isPlanned ? place.strongholdNextInvasion : DateTime::maximum();
}

/// Returns the time from a raid of the stronghold to its next one: two to four weeks, and twice as long if it is
/// dominated. There are more strongholds than cities, so each city is raided far more often.
DateTime::Duration chooseTimeBetweenRaids(World& world, const Place& stronghold)
{
    constexpr auto kShortest = 14 * 24h;
    const auto time = kShortest + nextGenerator(world.chance)() % (kShortest / 1s) * 1s;
    return isLawless(stronghold.state) ? time : 2 * time;
}

/// Returns the places in these provinces that belong to a city.
std::vector<int64_t> listTargets(const World& world, std::span<const int> provinces)
{
    std::vector<int64_t> targets;
    for (const Place& place : world.places.places) {
        const int province = world.map.provinceOf(place.shardID);
        if (place.ownerShardID > 0 && !isPlayerShard(place.shardID) && contains(provinces, province))
            targets.push_back(place.shardID);
    }
    return targets;
}

int highestRankIn(const World& world, int64_t cityShardID)
{
    const Place* city = world.places.find(cityShardID);
    return city && !city->residents.empty() ? std::ranges::max(city->residents, {}, &ShardOccupancyData::rank).rank : 1;
}

/// Sets the number of armies and their strength: in the homeland by the highest rank of the owner's residents,
/// elsewhere as for a stronghold of the same province.
void setStrength(const World& world, ClientInvasionData& invasion)
{
    const int level = world.map.levelOf(invasion.DestShard);
    if (level < kInnerEmpire) {
        invasion.NumberArmies = kArmiesInHomeland;
        invasion.Strength = strengthInHomeland(highestRankIn(world, world.places.ownerOf(invasion.DestShard)));
    } else {
        const ShardType type{toInt(ShardType::BARB_STRONGHOLD_2_INNER) + std::min(level, kFrontier) - kInnerEmpire};
        const Invasion force = GetInvasionNumArmiesAndStrengthFromShardID(placeOfType(type));
        invasion.NumberArmies = force.numberOfArmies;
        invasion.Strength = force.armyStrength;
    }
    invasion.StartingNumberArmies = invasion.NumberArmies;
}

/// Returns the people that raids a province: the one from behind its border.
EmpireEnemyTypes peopleOf(const MapDefinition& map, int province)
{
    for (const InvasionMarkerData& marker : map.invasionMarkers)
        if (contains(marker.targets, province)) return EmpireEnemyTypes(marker.invasionMarker);
    return EmpireEnemyTypes::enemyType0;
}

/// Chooses one of the places; the next invasion gets another one.
int64_t chooseTarget(const World& world, const std::vector<int64_t>& targets)
{
    const int32_t numInvasions = world.barbarians.lastArmy;  // the latest invasion's ID; they count from 1
    return targets[size_t(numInvasions) % targets.size()];
}

/// Sends an invasion from a stronghold, or from an invasion marker beyond the border (`strongholdID` -1).
void sendInvasion(World& world, int64_t strongholdID, int32_t marker, int64_t targetID, std::chrono::seconds journey)
{
    ClientInvasionData invasion;
    invasion.InvasionID = ++world.barbarians.lastArmy;
    invasion.InvasionMarker = marker;
    invasion.SourceShard = strongholdID;
    invasion.DestShard = targetID;
    invasion.StartDate = world.now();
    invasion.EndDate = world.now() + journey;
    invasion.State = isRaid(invasion) ? InvasionStates::Moving : InvasionStates::MovingFromInvasionMarker;
    const int province = world.map.provinceOf(targetID);
    invasion.EnemyType = isRaid(invasion) ? peopleOf(world.map, province) : EmpireEnemyTypes(marker);
    setStrength(world, invasion);
    if (const City* stronghold = world.cities.read(strongholdID)) {
        constexpr int kCircles = STRONGHOLD_NUMBER_OF_STONE_CIRCLES;  // silent ones send no armies
        const int numActive = kCircles - GetNumStoneCirclesInactive(stronghold->shard);
        invasion.StartingNumberArmies = invasion.NumberArmies =
            std::max(1, invasion.NumberArmies * numActive / kCircles);
    }
    world.places.invasions.push_back(invasion);
}

/// Returns when the armies arrive, strike or go home.
DateTime nextStep(const ClientInvasionData& invasion)
{
    return hasArrived(invasion) ? endOfStay(invasion) : invasion.EndDate;
}

ReportTypes reportOfLoss(int64_t shardID, bool isRaid)
{
    using enum ReportTypes;
    if (isCapitalShard(shardID)) return isRaid ? Raid_Reclaimed_Capital : Invasion_Reclaimed_Capital;
    if (isBarbarianStrongholdShard(shardID)) return isRaid ? Raid_Reclaimed_Stronghold : Invasion_Reclaimed_Stronghold;
    if (isResourceShard(shardID)) return isRaid ? Raid_Reclaimed_Town : Invasion_Reclaimed_Town;
    return isRaid ? Raid_Reclaimed_Village : Invasion_Reclaimed_Village;
}

/// Reports the arrival while there is still time to send a legion.
void reportArrival(World& world, int64_t shardID)
{
    const ReportTypes type =
        isResourceShard(shardID) ? ReportTypes::Town_Has_Barbs : typeOf(MoreReportTypes::Place_Has_Barbs);
    reportToResidents(world, world.places.ownerOf(shardID), type, shardID);
}

/// Returns whether the city's places lose nothing now: players can't defend them while the server doesn't run.
bool isSpared(World& world, int64_t cityShardID)
{
    // When the server runs again, it first carries out the attacks that it has missed. For each of them, world.now()
    // returns the time when the attack was due.
    const bool isDuringAbsence = world.now() <= world.clock.calendar.runsSince;
    return isDuringAbsence && !listPersonsIn(world, cityShardID).empty();
}

/// Takes points from a place that no legion guards. Its owner loses the place with the last point.
void attackPlace(World& world, const ClientInvasionData& invasion)
{
    Place& place = world.places.at(invasion.DestShard);
    if (place.ownerShardID < 1) return;
    if (isSpared(world, place.ownerShardID) ||
        describeLegionsAt(world.placesAndLegions(), /*userID=*/0, {}, place.shardID, world.now()).hasDefenders)
        return;  // without another report, as nothing is lost
    const int formerPoints = std::exchange(place.captureIPs, place.captureIPs - invasion.NumberArmies);
    if (place.captureIPs > 0)
        return reportAttack(world, place, claimReportType(place.shardID, /*isAttacker=*/false, /*isTaken=*/false),
                            formerPoints);
    reportToResidents(world, place.ownerShardID, reportOfLoss(place.shardID, isRaid(invasion)), place.shardID);
    place.captureIPs = 0;
    const int64_t formerOwner = std::exchange(place.ownerShardID, -1);
    applyOwnerChange(world, place.shardID, formerOwner);
}

/// Removes invasions whose armies were beaten or have gone home, with the records of their opponents.
void removeGone(World& world)
{
    std::vector<ClientInvasionData>& invasions = world.places.invasions;
    std::erase_if(invasions, [](const ClientInvasionData& invasion) { return invasion.NumberArmies < 1; });
    std::erase_if(world.barbarians.fighters, [&](const InvasionFighter& fighter) {
        return !contains(invasions, fighter.invasionID, &ClientInvasionData::InvasionID);
    });
}

}

DateTime nextInvasionStep(const World& world) { return earliestTime(world.places.invasions, nextStep); }

void moveInvasions(World& world)
{
    std::vector<ClientInvasionData>& invasions = world.places.invasions;
    const DateTime runsSince = world.clock.calendar.runsSince;
    for (ClientInvasionData& invasion : invasions) {
        if (nextStep(invasion) > world.now()) continue;
        switch (invasion.State) {
        case InvasionStates::Waiting:
            invasion.State = InvasionStates::WaitingAfterVillageIPAttack;
            attackPlace(world, invasion);
            break;
        case InvasionStates::WaitingAfterVillageIPAttack: invasion.NumberArmies = 0; break;  // they go home
        default:
            invasion.State = InvasionStates::Waiting;    // the armies have arrived
            if (nextStep(invasion) <= runsSince) break;  // the attack, too, falls into an absence; see isSpared()
            // After an arrival during an absence, the time for the defence begins when the server runs again.
            invasion.EndDate = std::max(invasion.EndDate, runsSince);
            reportArrival(world, invasion.DestShard);
        }
    }
    removeGone(world);
}

/// Reports the victory to all players who have fought the armies. Only the victor gets the glory.
static void reportVictory(World& world, const Citizen& victor, const ClientInvasionData& invasion)
{
    Report facts;
    facts.reportType = isRaid(invasion) ? ReportTypes::Battle_Win_Defense_Vs_Empire_Raid
                                        : ReportTypes::Battle_Win_Defense_Vs_Empire_Invasion;
    facts.shardID = invasion.DestShard;
    setOther(facts, victor);
    facts.reportData2 = invasion.StartingNumberArmies;
    for (const InvasionFighter& fighter : world.barbarians.fighters) {
        Citizen* reader = fighter.invasionID == invasion.InvasionID ? world.citizens.find(fighter.userID) : nullptr;
        const bool isInformed = reader == &victor;  // by the report of the last battle
        if (!reader || isInformed) continue;
        facts.reportData1 = fighter.armies;
        world.reports.write(*reader, facts, world.now());
    }
}

void weakenInvasion(World& world, const Citizen& opponent, int32_t invasionID, int numArmies)
{
    ClientInvasionData* invasion = findInvasion(world.places, invasionID);
    if (!invasion) return;
    std::vector<InvasionFighter>& fighters = world.barbarians.fighters;
    InvasionFighter* record = findWhere(fighters, [&](const InvasionFighter& fighter) {
        return fighter.invasionID == invasionID && fighter.userID == opponent.userID;
    });
    if (!record) record = &fighters.emplace_back(InvasionFighter{.invasionID = invasionID, .userID = opponent.userID});
    record->armies += std::min(numArmies, invasion->NumberArmies);
    invasion->NumberArmies -= numArmies;
    if (invasion->NumberArmies > 0) return;
    reportVictory(world, opponent, *invasion);
    removeGone(world);
}

// ---- Strongholds

DateTime nextRaid(const World& world) { return earliestTime(world.places.places, raidTimeOf); }

void sendRaids(World& world)
{
    for (Place& place : world.places.places) {
        if (raidTimeOf(place) > world.now()) continue;
        place.strongholdNextInvasion = world.now() + chooseTimeBetweenRaids(world, place);
        showNextRaid(world, place);
        const int province = world.map.provinceOf(place.shardID);
        std::vector<int64_t> targets = listTargets(world, {&province, 1});
        std::erase(targets, place.shardID);
        if (targets.empty()) continue;  // there is nothing to attack
        sendInvasion(world, place.shardID, kNoInvasionMarker, chooseTarget(world, targets),
                     STRONGHOLD_2_InvasionMoveDuration * 1s);
    }
}

void planRaids(World& world)
{
    constexpr auto kEarlier = 13 * 24h;  // the first raids begin on the next day
    for (const MapDefinitionData& stronghold : world.map.placesOf(isBarbarianStrongholdShard)) {
        Place& place = world.places.at(stronghold.shardID);
        if (place.strongholdNextInvasion == DateTime())
            place.strongholdNextInvasion = world.now() + chooseTimeBetweenRaids(world, place) - kEarlier;
    }
}

void planNextRaid(World& world, Place& stronghold, strongholdState formerState)
{
    DateTime& next = stronghold.strongholdNextInvasion;
    const bool wasWeak = !isLawless(formerState);
    const bool isWeak = !isLawless(stronghold.state);
    const bool isOverdue = next <= world.now();  // its time has passed while the stronghold was pacified
    if (isOverdue) next = world.now() + chooseTimeBetweenRaids(world, stronghold);
    else if (isWeak && !wasWeak) next += next - world.now();        // it raids half as often
    else if (wasWeak && !isWeak) next -= (next - world.now()) / 2;  // as often as before
    showNextRaid(world, stronghold);
}

void showNextRaid(World& world, const Place& stronghold)
{
    City* land = world.city(stronghold.shardID);
    if (!land) return;
    const int64_t raid =
        std::max(land->shard.gameTick(), world.cities.present.tickOf(stronghold.strongholdNextInvasion));
    for (Building circle : getStoneCircles(land->shard))
        if (circle.IsGreaterStoneCircle()) circle.set_B5_NextStoneCircleInvasionTime(raid);
}

// ---- Peoples from beyond the border

/// Returns the invasion marker of the people that attacks this week, -1 if the map has none. In every second week it is
/// a people that can reach a player's province.
static int choosePeople(World& world)
{
    const auto& markers = world.map.invasionMarkers;
    if (markers.empty()) return -1;
    const int week = world.barbarians.weeks;
    std::vector<int> provinces;
    world.citizens.forEach([&](const Citizen& citizen) {
        if (isPerson(citizen))
            for (const int64_t city : foundedCities(citizen)) provinces.push_back(world.map.provinceOf(city));
    });
    std::vector<int> reachable;
    for (const InvasionMarkerData& marker : markers)
        if (std::ranges::find_first_of(marker.targets, provinces) != marker.targets.end())
            reachable.push_back(marker.invasionMarker);
    const bool mustReachPlayer = week % 2 == 1 && !reachable.empty();
    if (mustReachPlayer) return reachable[size_t(week / 2) % reachable.size()];
    return markers[size_t(week) % markers.size()].invasionMarker;
}

void chooseNextInvaders(World& world)
{
    BarbarianPlans& plans = world.barbarians;
    ++plans.weeks;
    plans.marker = choosePeople(world);
    plans.wave = -1;
    constexpr auto kTimeUntilFirstWave = kTimeBetweenWaves / 2;
    plans.nextWave = plans.marker < 0 ? DateTime::maximum() : world.now() + kTimeUntilFirstWave;
}

DateTime nextWave(const World& world) { return world.barbarians.nextWave; }

void sendWave(World& world)
{
    BarbarianPlans& plans = world.barbarians;
    ++plans.wave;
    const bool isLast = plans.wave >= kWavesOfAPeople - 1;
    plans.nextWave = isLast ? DateTime::maximum() : world.now() + kTimeBetweenWaves;
    const auto* marker = findIn(world.map.invasionMarkers, plans.marker, &InvasionMarkerData::invasionMarker);
    const std::vector<int64_t> targets = marker ? listTargets(world, marker->targets) : std::vector<int64_t>();
    if (!targets.empty())
        sendInvasion(world, /*strongholdID=*/-1, plans.marker, chooseTarget(world, targets),
                     INVASION_SPAWNER_InvasionInitialMoveDuration * 1s);
}
