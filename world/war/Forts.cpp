/*
 * Completes fort repairs when they fall due and copies the forts' condition to the city maps. The
 * records kept with the citizen count, and the maps are only brought up to date from them.
 * nextRepairEnd() gives the time at which endRepairs() next has work to do. Forts in cities reach
 * the map through showForts(), those of legions through the legion's marker.
 */
#include "world/war/Forts.h"

#include "base/Find.h"
#include "battle/forts/Forts.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/citizens/Forces.h"
#include "world/war/Legions.h"

#include <algorithm>
#include <set>

namespace {

DateTime endOfRepair(const CityDefenseSetups_Forts& fort)
{
    // An idle fort gets the latest possible time, so it can't win the search for the earliest one.
    return fort.repairing ? fort.repairEndTime : DateTime::maximum();
}

}

DateTime nextRepairEnd(const Citizen& citizen)
{
    const auto endOfLegionsRepair = [](const Legion& legion) {
        return legion.legionFortPlans ? endOfRepair(*legion.legionFortPlans) : DateTime::maximum();
    };
    return std::min(earliestTime(citizen.forts, endOfRepair), earliestTime(citizen.legions, endOfLegionsRepair));
}

void endRepairs(World& world, Citizen& citizen)
{
    // A set, so that a city's map is updated once, even if several of its forts are finished
    // together.
    std::set<int64_t> cities;
    for (CityDefenseSetups_Forts& fort : citizen.forts)
        if (battle::finishRepair(fort, world.now())) cities.insert(fort.shardID);
    for (const int64_t shardID : cities) showForts(world, citizen, shardID);
    for (Legion& legion : citizen.legions)
        if (legion.legionFortPlans && battle::finishRepair(*legion.legionFortPlans, world.now())) {
            // The health has to be renewed before the marker is, as the marker is updated from the
            // legion's record.
            battle::updateFortHealth(legion);
            updateMarker(world, citizen, legion.legionID);
        }
}

void planMissingForts(Citizen& owner, const Shard& city)
{
    if (isPerson(owner)) return battle::makeMissingForts(owner, city);
    studyWar(owner);
    battle::makeMissingForts(owner, city, fortPlanOf(owner));
}

std::vector<CityDefenseSetups_Forts> fortsIn(Citizen& citizen, const City& city)
{
    planMissingForts(citizen, city.shard);
    // The result holds copies, so changes to them don't reach citizen.forts.
    return allWhere(citizen.forts,
                    [&](const CityDefenseSetups_Forts& fort) { return fort.shardID == city.shard.ShardID; });
}

void showForts(World& world, const Citizen& citizen, int64_t cityShardID)
{
    City* city = world.city(cityShardID);
    if (!city) return;
    for (const CityDefenseSetups_Forts& fort : citizen.forts) {
        if (fort.shardID != cityShardID) continue;
        // A fort whose building isn't found on the map is skipped, but its record stays.
        if (const auto building = city->shard.findBuilding(fort.buildingID))
            battle::showFort(*building, fort, city->shard.gameTick(), world.now());
    }
}
