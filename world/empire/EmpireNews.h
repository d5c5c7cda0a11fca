#pragma once

#include "model/empire/EmpireFile.h"

/// The last file that told of the whole empire. Those after it say only what is different since: a client that has just
/// come fetches both.
struct EmpireWhole {
    int64_t number = -1;  // none
    Bytes image;
    EmpireChanges changes;
};

/// The next file. It is a whole one now and then, and where something has gone that a difference couldn't take away.
Bytes writeEmpire(EmpireWhole& last, int64_t number, const EmpireStatus& status, EmpireChanges changes,
                  const EmpireFile::Context& context);

/// Differences start from a whole file that may be so many numbers older.
constexpr int64_t kFilesFromWholeToWhole = 30;  // five minutes
