#include "world/World.h"
#include "world/empire/Sections.h"

void addLegions(World& world, EmpireChanges& changes)
{
    changes.legions.reserve(world.places.legions.size());
    for (const Legion& legion : world.places.legions) {
        // Without cohorts and forts, which the file doesn't contain: copying them took a third of the whole file's
        // time.
        Legion& entry = changes.legions.emplace_back();
        static_cast<MapMovementObject&>(entry) = legion;
        entry.UserID = legion.UserID;
        entry.legionID = legion.legionID;
        entry.legionNameID = legion.legionNameID;
        entry.hostile = legion.hostile;
        entry.healthPercent = legion.healthPercent;
        entry.fortHealthPercent = legion.fortHealthPercent;
        entry.maxCohorts = legion.maxCohorts;
        entry.AllianceID = legion.AllianceID;
        entry.battleLockTimeout = legion.battleLockTimeout;
        entry.empireEnemyLegionID = legion.empireEnemyLegionID;
        // A city's residents need to know legions that attack it.
        if (legion.cityPlayerTarget > 0) entry.startShard = legion.currentShard;
    }
}

void addExplorers(World& world, EmpireChanges& changes)
{
    world.citizens.forEach([&](const Citizen& citizen) {
        changes.explorers.insert(changes.explorers.end(), citizen.explorers.begin(), citizen.explorers.end());
    });
}
