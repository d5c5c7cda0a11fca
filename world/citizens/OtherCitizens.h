#pragma once

#include "base/Record.h"

// clang-format off

/// What a world remembers of those who live there besides persons.
RECORD(OtherCitizens, Record,
    (int32_t, number),             // how many there have been
    (int32_t, nextTurn),           // whose turn it is, in the row of all
    (std::vector<int64_t>, owed))  // who still makes up for the time in which nobody ran the world
