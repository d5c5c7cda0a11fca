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

/// A senator's next turn to take goods from a shelf, and the votes; `nothing` = not voted yet.
RECORD(TributeTurn, Record,
    (DateTime, nextCollectionTime),  // minimum() = not before the hall is restocked
    (int32_t, allocatedRow, -1),     // the senator's row at the last restocking
    (Commodities, voteType3),
    (Commodities, voteType4))
