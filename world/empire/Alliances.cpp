#include "world/World.h"
#include "world/empire/Sections.h"

void tellAlliances(World& world, EmpireChanges& changes) { changes.alliances = world.alliances.alliances; }
