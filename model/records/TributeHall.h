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
