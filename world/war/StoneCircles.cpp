/*
 * Silences stone circles and wakes them again once their time has come. Each place holds one
 * waking time for all its circles, which silencing sets, an absence postpones and waking resets to
 * the maximum. The shard's variables hold the same time as a tick, so silencing and waking write
 * both. In strongholds, both also change the place's state and then plan the next raid from the
 * state before.
 */
#include "world/war/StoneCircles.h"

#include "model/city/Threats.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/empire/Territory.h"
#include "world/war/Invasions.h"

#include <algorithm>
#include <utility>

using namespace ShardIdentifier;

void silenceCircle(World& world, int64_t shardID, int buildingID)
{
    Shard& shard = world.city(shardID)->shard;
    Building circle = *shard.getBuildingPtr(buildingID);
    circle.set_B1_StoneCircleInactive(true);
    Place& place = world.places.at(shardID);
    place.circlesWake = world.now() + GameSettings::STRONGHOLD_RESPAWN_TIMER * 1ms;
    // All circles wake together with the greater one.
    shard.variables().set_VAR5_GreaterStoneCircleActivationTime(world.cities.present.tickOf(place.circlesWake));
    // Towns are done here. In a stronghold, the maximum means that silencing a circle can raise
    // the state but never lower it.
    if (!isBarbarianStrongholdShard(shardID)) return;
    const strongholdState formerState = place.state;
    place.state = std::max(place.state, stateByCircles(shard));
    planNextRaid(world, place, formerState);
}

DateTime nextCircleWaking(const World& world) { return earliestTime(world.places.places, &Place::circlesWake); }

void wakeCircles(World& world)
{
    // The time is reset before the city is looked up, so a place without a city isn't due again on
    // the next call. The former state is kept because an owner gets the report only if the
    // stronghold wasn't lawless already.
    for (Place& place : world.places.places) {
        if (place.circlesWake > world.now()) continue;
        place.circlesWake = DateTime::maximum();
        const strongholdState formerState = std::exchange(place.state, strongholdState::none);
        City* land = world.city(place.shardID);
        if (!land) continue;
        for (Building circle : getStoneCircles(land->shard)) circle.set_B1_StoneCircleInactive(false);
        land->shard.variables().set_VAR5_GreaterStoneCircleActivationTime(0);
        if (!isBarbarianStrongholdShard(place.shardID)) continue;
        planNextRaid(world, place, formerState);
        if (place.ownerShardID > 0 && !isLawless(formerState))
            reportToResidents(world, place.ownerShardID, typeOf(MoreReportTypes::Stronghold_Lawless), place.shardID);
    }
}

void postponeCircles(World& world, const Absence& absence)
{
    for (Place& place : world.places.places) place.circlesWake = absence.postpone(place.circlesWake);
}

bool isGreaterCircleSilent(World& world, int64_t shardID)
{
    // Shards without entrances aren't read at all, and a missing city counts as not silent.
    const City* land = hasEntrances(shardID) ? world.cities.read(shardID) : nullptr;
    return land && isMainCircleSilent(land->shard);
}
