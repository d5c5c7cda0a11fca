#include "world/World.h"
#include "world/empire/Sections.h"

void tellAlliances(World& world, EmpireChanges& changes)
{
    changes.alliances = world.alliances.alliances;
    for (Alliance& alliance : changes.alliances) {
        if (!alliance.members) continue;
        alliance.Points_TotalRank = 0;
        for (AllianceMember& member : *alliance.members) {
            if (const Citizen* citizen = world.citizens.read(member.UserID)) member.rank = citizen->rank;
            alliance.Points_TotalRank += member.rank;
        }
    }
}
