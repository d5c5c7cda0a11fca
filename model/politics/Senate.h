#pragma once

#include "model/records/Senate.h"

// clang-format off

/// Who sits where, and who waits.
RECORD(Senate, Record,
    (std::vector<SenateAntechamberData>, antechamber))
