#include "world/World.h"
#include "world/empire/Sections.h"

void tellTributeHall(World& world, EmpireStatus& status)
{
    const GameSettingsDataCore& settings = world.settings();
    for (size_t shelf = 0; shelf < std::size(status.tributeHall); ++shelf) {
        const size_t slot = shelf + 1;  // slot 0 isn't used
        TributeHallSlot& told = status.tributeHall[shelf];
        told.commodity = settings.TributeHall_Slot_Commodity[slot];
        told.startingAmount = settings.TributeHall_Slot_StartingAmount[slot];
        told.currentAmount = settings.TributeHall_Slot_CurrentAmount[slot];
        told.decrementer = settings.TributeHall_Slot_AmountDecrementer[slot];
        told.collectionCounter = settings.TributeHall_Slot_CollectionCounter[slot];
        told.collectionCounterTarget = settings.TributeHall_Slot_CollectionCounterTarget[slot];
    }
    status.tributeHallVotes3 = countTributeVotes(world, 3);
    status.tributeHallVotes4 = countTributeVotes(world, 4);
    status.tributeHallNextReset = settings.TributeHall_NextReset;
    status.tributeHallLastReset = settings.TributeHall_LastReset;
}
