#include "world/World.h"
#include "world/empire/Sections.h"

void addPeople(World& world, EmpireChanges& changes)
{
    world.citizens.forEach([&](const Citizen& citizen) {
        changes.userNames[citizen.userID] = citizen.userName;
        if (citizen.shield) changes.shields[citizen.userID] = *citizen.shield;
    });
}
