#include "model/actions/TributeHall.h"
#include "world/World.h"
#include "world/empire/Sections.h"

void addTributeHall(World& world, EmpireStatus& status)
{
    const GameSettingsDataCore& settings = world.settings();
    for (size_t shelf = 0; shelf < std::size(status.tributeHall); ++shelf) {
        const size_t slot = shelf + 1;  // slot 0 isn't used
        TributeHallSlot& entry = status.tributeHall[shelf];
        entry.commodity = settings.TributeHall_Slot_Commodity[slot];
        entry.startingAmount = settings.TributeHall_Slot_StartingAmount[slot];
        entry.currentAmount = settings.TributeHall_Slot_CurrentAmount[slot];
        entry.decrementer = settings.TributeHall_Slot_AmountDecrementer[slot];
        entry.collectionCounter = settings.TributeHall_Slot_CollectionCounter[slot];
        entry.collectionCounterTarget = settings.TributeHall_Slot_CollectionCounterTarget[slot];
    }
    status.tributeHallVotes3 = countTributeVotes(world, kThirdShelf);
    status.tributeHallVotes4 = countTributeVotes(world, kFourthShelf);
    status.tributeHallNextReset = settings.TributeHall_NextReset;
    status.tributeHallLastReset = settings.TributeHall_LastReset;
}
