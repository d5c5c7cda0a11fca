/*
 * Keeps the copies of a player's data in step with the player's own record. When researches end,
 * finishResearches() first passes the new abilities on through copyRankAndAbilities() and then
 * writes the reports. The copies go to the alliances, the senate, the lists of residents and the
 * images of awake cities, where showInCity() updates the player's slot.
 */
#include "world/players/Progress.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "model/city/PlayerInSlot.h"
#include "model/politics/Members.h"
#include "model/politics/Senator.h"
#include "model/rules/Belongings.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"

void updateEpoch(const World& world, Citizen& citizen)
{
    // The limits are worked out again only if the epoch differs from the recorded one, so repeated
    // calls change nothing.
    if (setIfDifferent(citizen.currentEpoch, world.clock.calendar.epoch)) updatePointLimits(citizen);
}

void finishResearches(World& world, Citizen& citizen)
{
    const auto completed = endResearches(citizen, world.now());
    if (completed.empty()) return;
    copyRankAndAbilities(world, citizen);
    for (const auto& [research, level, end] : completed) {
        Report report;
        report.reportType = ReportTypes::Research_Complete;
        report.reportData1 = toInt(research);
        report.reportData2 = level;
        // The report bears the time at which the research ended, which may lie before the present.
        world.reports.write(citizen, report, end);
    }
}

void showInCity(const World& world, Shard& city, const Citizen& citizen)
{
    updatePlayerSlot(city, citizen, idOf(world.alliances.allianceOf(citizen.userID)));
}

void copyRankAndAbilities(World& world, const Citizen& citizen)
{
    world.alliances.setRank(citizen.userID, citizen.rank);
    copyToSenate(world.senate, citizen, world.alliances);
    for (const int64_t home : foundedCities(citizen)) {
        auto& residents = world.places.at(home).residents;
        // If the list lacks the player, no rank is copied to it, but the city's image is still
        // updated if it is awake.
        if (auto* resident = findIn(residents, citizen.userID, &ShardOccupancyData::userID))
            resident->rank = int16_t(citizen.rank);
        // Resting cities are updated when they awake.
        if (City* city = world.cities.findAwake(home)) showInCity(world, city->shard, citizen);
    }
    // The owner's researches determine the radius in which a legion blocks the way. showInCity() updates it at home.
    for (const Legion& legion : citizen.legions) {
        if (isAtHome(legion)) continue;
        if (City* city = world.cities.findAwake(legion.currentShard))
            updateLegionMarker(city->shard, legion, citizen.researches);
    }
}
