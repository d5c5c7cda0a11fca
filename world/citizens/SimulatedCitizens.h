#pragma once

#include "base/Record.h"

// clang-format off

/// The state of the simulated citizens.
RECORD(SimulatedCitizens, Record,
    (int32_t, number),             // how many there have been
    (int32_t, nextTurn),           // the index of the citizen whose turn is next
    (std::vector<int64_t>, owed))  // those with a turn to make up for after an absence of the server
