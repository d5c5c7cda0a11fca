#include "world/politics/Senate.h"

#include "model/politics/SenateStructure.h"
#include "world/World.h"
#include "world/empire/Sections.h"

/// Adds all seats each time, as clients keep seats that a file leaves out.
void addSenate(World& world, EmpireChanges& changes)
{
    changes.activeGod = world.senate.activeGod;
    for (const SenateNode& node : SenateStructure::getAllUseableNodes()) {
        const SenateEmpireData* occupiedSeat = world.senate.find(node.nodeID);
        SenateEmpireData& seat = changes.senateMap.emplace_back(occupiedSeat ? *occupiedSeat : SenateEmpireData());
        if (occupiedSeat) continue;
        seat.nodeID = node.nodeID;
        seat.researchLevel = Senate::kEmptySeat;  // this level tells clients that nobody sits there
    }
    changes.senateAntechamber = listAntechamber(world);
    changes.numSenateAntechamberMembers = int32_t(world.senate.antechamber.size());
}
