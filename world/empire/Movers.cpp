#include "world/World.h"
#include "world/empire/Sections.h"

void addLegions(World& world, EmpireChanges& changes)
{
    changes.legions = world.places.legions;
    for (Legion& legion : changes.legions)  // a city's residents need to know legions that attack it
        if (legion.cityPlayerTarget > 0) legion.startShard = legion.currentShard;
}

void addExplorers(World& world, EmpireChanges& changes)
{
    world.citizens.forEach([&](const Citizen& citizen) {
        changes.explorers.insert(changes.explorers.end(), citizen.explorers.begin(), citizen.explorers.end());
    });
}
