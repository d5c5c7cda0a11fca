/*
 * Runs the visits of legions to sacred spaces, from entering a lane to the space's reopening. A
 * legion takes a lane, which also starts its owner's time limit; on leaving, the lane is used up.
 * When no lane is left, the space closes for a random time and is then made anew. A default
 * DateTime means that no visit or closure is running, and the functions for the next event turn it
 * into the maximum, so that it never comes due.
 */
#include "world/war/SacredSpaces.h"

#include "base/Find.h"
#include "model/city/Threats.h"
#include "model/empire/SacredSpaces.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/maker/CityMaker.h"
#include "world/war/Battles.h"
#include "world/war/Legions.h"

using namespace GameSettings;

namespace {

/// Returns when a sacred space that has been emptied opens again; DateTime::maximum() for other places.
DateTime openingTimeOf(const Place& place)
{
    const bool isClosed =
        ShardIdentifier::isSacredSpaceShard(place.shardID) && place.strongholdNextInvasion != DateTime();
    return isClosed ? place.strongholdNextInvasion : DateTime::maximum();
}

/// Closes a sacred space after a visit to its last lane, and sets the time of its opening.
void close(World& world, Place& space)
{
    constexpr int kSoonest = SACRED_SPACES_RESPAWN_TIMER_MINIMUM_HOURS;
    constexpr int kLatest = SACRED_SPACES_RESPAWN_TIMER_HOMELAND_HOURS;
    std::mt19937 random = nextGenerator(world.chance);
    // Both ends are included: with 4 and 6 hours, the remainder of a division by 3 adds 0 to 2,
    // which gives 4, 5 or 6.
    const auto time = (kSoonest + int(random() % (kLatest - kSoonest + 1))) * 1h;
    space.strongholdNextInvasion = world.now() + time;
    if (City* land = world.city(space.shardID)) triggerSacredSpaceRespawn(land->shard, time);
}

}

IPoint takeLane(World& world, Citizen& citizen, const Legion& legion)
{
    const int64_t shardID = legion.destShard;
    const int lane = findFreeLane(world.places, shardID);
    Place& space = world.places.at(shardID);
    // Reopening leaves the list empty. Missing lanes are added as free, while those already taken
    // keep their entries.
    space.lanes.resize(kLanesOfASacredSpace, kFreeLane);
    space.lanes[lane] = legion.legionID;
    const int level = world.map.levelOf(shardID);
    // The limit belongs to the player, not the legion, so a further entry replaces it.
    citizen.sacredSpaceExpiryDate = world.now() + timeInSacredSpace(level);
    return entryOfLane(lane);
}

void leaveLane(World& world, int64_t shardID, const Legion& legion)
{
    if (!ShardIdentifier::isSacredSpaceShard(shardID)) return;
    Place& space = world.places.at(shardID);
    auto* lane = findIn(space.lanes, legion.legionID);
    // A legion that holds no lane changes nothing, so a repeated call is harmless.
    if (!lane) return;
    *lane = kUsedUpLane;
    if (countUsedUpLanes(space) == kLanesOfASacredSpace) close(world, space);
    if (Citizen* owner = world.citizens.find(legion.UserID)) {
        owner->lastSacredSpaceExit = world.now();
        owner->sacredSpaceExpiryDate = {};
    }
}

DateTime nextSacredSpaceEnd(const Citizen& citizen)
{
    return citizen.sacredSpaceExpiryDate != DateTime() ? citizen.sacredSpaceExpiryDate : DateTime::maximum();
}

void endSacredSpaceVisit(World& world, Citizen& citizen)
{
    bool isBattleUnfinished = false;
    for (Legion& legion : citizen.legions) {
        if (!ShardIdentifier::isSacredSpaceShard(legion.currentShard)) continue;
        if (isInBattle(citizen, legion, world.now())) {
            isBattleUnfinished = true;
            continue;
        }
        // Written before the legion is led out, while currentShard still names the sacred space.
        Report report;
        report.reportType = typeOf(MoreReportTypes::SacredSpace_TimeIsUp);
        report.shardID = legion.currentShard;
        world.reports.write(citizen, report, world.now());
        leadOut(world, legion);
    }
    // Legions in battle stay inside, and the new limit brings another attempt later. It is set
    // after the loop, so it replaces whatever leading out has left there.
    citizen.sacredSpaceExpiryDate = isBattleUnfinished ? world.now() + kTimeToFinish : DateTime();
}

void postponeSacredSpaceVisits(World& world, const Absence& absence)
{
    // Players without a visit are left out, as their default date must stay unchanged to mean
    // that.
    const auto isInside = [](const Citizen& citizen) { return nextSacredSpaceEnd(citizen) != DateTime::maximum(); };
    for (Citizen* citizen : world.citizens.findAll(isInside))
        citizen->sacredSpaceExpiryDate = absence.postpone(citizen->sacredSpaceExpiryDate);
}

DateTime nextSacredSpaceOpening(const World& world) { return earliestTime(world.places.places, openingTimeOf); }

void openSacredSpaces(World& world)
{
    for (Place& place : world.places.places) {
        // Places that aren't closed sacred spaces yield the maximum and are skipped here.
        if (openingTimeOf(place) > world.now()) continue;
        place.strongholdNextInvasion = {};
        place.lanes.clear();
        if (City* land = world.city(place.shardID)) makeSacredSpace(land->shard);
        forgetCampArmies(world, place.shardID);
    }
}
