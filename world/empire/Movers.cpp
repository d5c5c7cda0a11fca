#include "world/World.h"
#include "world/empire/Sections.h"

void addLegions(World& world, EmpireChanges& changes)
{
    changes.legions.reserve(world.places.legions.size());
    for (const Legion& legion : world.places.legions) {
        // Without cohorts and forts, which the file doesn't contain: copying them took a third of the whole file's
        // time.
        Legion& shown = changes.legions.emplace_back();
        static_cast<MapMovementObject&>(shown) = legion;
        shown.UserID = legion.UserID;
        shown.legionID = legion.legionID;
        shown.legionNameID = legion.legionNameID;
        shown.hostile = legion.hostile;
        shown.healthPercent = legion.healthPercent;
        shown.fortHealthPercent = legion.fortHealthPercent;
        shown.maxCohorts = legion.maxCohorts;
        shown.AllianceID = legion.AllianceID;
        shown.battleLockTimeout = legion.battleLockTimeout;
        shown.empireEnemyLegionID = legion.empireEnemyLegionID;
        // A city's residents need to know legions that attack it.
        if (legion.cityPlayerTarget > 0) shown.startShard = legion.currentShard;
    }
}

void addExplorers(World& world, EmpireChanges& changes)
{
    world.citizens.forEach([&](const Citizen& citizen) {
        changes.explorers.insert(changes.explorers.end(), citizen.explorers.begin(), citizen.explorers.end());
    });
}
