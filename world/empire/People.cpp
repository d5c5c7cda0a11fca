/*
 * Adds the names of changed players, and shields where they have one; IDs without a citizen are
 * skipped.
 */
#include "world/World.h"
#include "world/empire/Sections.h"

void addPeople(World& world, EmpireChanges& changes)
{
    for (const int64_t userID : world.empireNews.changedPlayers)
        if (const Citizen* citizen = world.citizens.read(userID)) {
            changes.userNames[userID] = citizen->userName;
            if (citizen->shield) changes.shields[userID] = *citizen->shield;
        }
}
