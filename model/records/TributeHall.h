#pragma once

#include "base/Record.h"
#include "model/rules/EconomyEnums.h"

// clang-format off

/// A shelf of the tribute hall.
RECORD(TributeHallSlot, Record,
    (Commodities, commodity),
    (int32_t, startingAmount),
    (int32_t, currentAmount),
    (int32_t, decrementer),
    (int32_t, collectionCounter),
    (int32_t, collectionCounterTarget))

/// When a senator may take one of the shelves, and what he has voted for; he still may while it is nothing.
RECORD(TributeTurn, Record,
    (DateTime, nextCollectionTime),  // minimum = not before the hall is restocked
    (int32_t, allocatedRow, -1),     // in which he sat at the last restocking
    (Commodities, voteType3),
    (Commodities, voteType4))
