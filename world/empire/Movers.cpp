#include "world/World.h"
#include "world/empire/Sections.h"

void tellLegions(World& world, EmpireChanges& changes)
{
    world.citizens.forEach([&](const Citizen& citizen) {
        for (const Legion& legion : citizen.legions)
            if (legion.destShard > 0 || legion.currentShard > 0) changes.legions.push_back(legion);
    });
}

void tellExplorers(World& world, EmpireChanges& changes)
{
    world.citizens.forEach([&](const Citizen& citizen) {
        changes.explorers.insert(changes.explorers.end(), citizen.explorers.begin(), citizen.explorers.end());
    });
}
