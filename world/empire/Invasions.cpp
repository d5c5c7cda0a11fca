#include "world/World.h"
#include "world/empire/Sections.h"

void tellInvasions(World& world, EmpireChanges& changes) { changes.invasions = world.places.invasions; }
