/*
 * Passes the tribute hall through `file` in a fixed order: the slots, the dates of the resets,
 * then the two lists of votes.
 */
#include "model/empire/sections/Sections.h"

#include "model/empire/sections/Fields.h"

namespace EmpireFile {

void tributeHall(Fields& file, EmpireStatus& status)
{
    for (TributeHallSlot& slot : status.tributeHall) {
        file.uint8(slot.commodity);
        file.int32(slot.startingAmount);
        file.int32(slot.currentAmount);
        file.int32(slot.decrementer);
        file.uint8(slot.collectionCounter);
        file.uint8(slot.collectionCounterTarget);
    }
    file.date(status.tributeHallNextReset);
    if (file.since(61)) file.date(status.tributeHallLastReset);
    // Each list has its own count of one byte. A vote takes 16 bits in the file, but 32 in memory.
    for (auto* votes : {&status.tributeHallVotes3, &status.tributeHallVotes4})
        file.list(*votes, /*count=*/&Fields::uint8<int32_t>, [&](int32_t& count) { file.int16(count); });
}

}
