#pragma once

#include "model/empire/EmpireFile.h"

/// The last complete file of the empire. The files after it hold only differences from it, so a new client fetches
/// both.
struct EmpireWhole {
    int64_t number = -1;  // none
    Bytes image;
    EmpireChanges changes;
};

/// Returns the next file. It is complete at regular intervals, and whenever something has gone that a difference can't
/// remove.
Bytes writeEmpireFile(EmpireWhole& last, int64_t number, const EmpireStatus& status, EmpireChanges changes,
                      const EmpireFile::Context& context);

/// The greatest distance between a difference and its complete file.
constexpr int64_t kCompleteFileInterval = 30;  // five minutes
