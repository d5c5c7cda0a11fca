#pragma once

#include "base/Record.h"
#include "model/rules/EconomyEnums.h"

constexpr int kNumShelves = 5;  // of the tribute hall

// clang-format off

/// A shelf of the tribute hall.
RECORD(TributeHallSlot, Record,
    (Commodities, commodity),
    (int32_t, startingAmount),  // units of a full shelf
    (int32_t, currentAmount),   // units that each senator can take today
    (int32_t, decrementer),     // what the shelf loses for the next day whenever `collectionCounter` reaches its target
    (int32_t, collectionCounter),
    (int32_t, collectionCounterTarget))

/// A senator's next turn to take goods from a shelf, and the votes; `nothing` = not voted yet.
RECORD(TributeTurn, Record,
    (DateTime, nextCollectionTime),  // DateTime() = not before the hall is restocked
    (int32_t, allocatedRow, -1),     // the senator's row at the last restocking
    (Commodities, voteType3),        // for the third shelf; senators don't vote on the first two
    (Commodities, voteType4))        // for the fourth shelf
