#include "world/World.h"
#include "world/empire/Sections.h"

void tellSenate(World& world, EmpireChanges& changes)
{
    changes.activeGod = world.senate.activeGod;
    changes.senateMap = world.senate.seats;
    changes.senateAntechamber = world.senate.antechamber;
    changes.numSenateAntechamberMembers = static_cast<int32_t>(world.senate.antechamber.size());
}
