#include "world/World.h"
#include "world/empire/Sections.h"

void tellLegions(World& world, EmpireChanges& changes) { changes.legions = world.places.legions; }

void tellExplorers(World& world, EmpireChanges& changes)
{
    world.citizens.forEach([&](const Citizen& citizen) {
        changes.explorers.insert(changes.explorers.end(), citizen.explorers.begin(), citizen.explorers.end());
    });
}
