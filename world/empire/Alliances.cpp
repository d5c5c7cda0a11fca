/*
 * Copies all of the world's alliances into the changes for clients.
 */
#include "world/World.h"
#include "world/empire/Sections.h"

void addAlliances(World& world, EmpireChanges& changes) { changes.alliances = world.alliances.alliances; }
