#pragma once

#include "base/Record.h"

#include <algorithm>
#include <vector>

/// What is left of a person's time when the server runs again, if it would have ended during an absence of the server.
constexpr auto kFairTime = 2h;

// clang-format off

RECORD(AbsenceTimes, Record, (DateTime, from), (DateTime, until))

// clang-format on

/// A time in which the server didn't run. Nothing may end in it for which a person still needs time, and nothing may
/// wait much longer than it was meant to: most worlds only run for an hour a day.
struct Absence : AbsenceTimes {
    DateTime::Duration length() const { return until - from; }

    /// Postpones a person's deadline by the absence, but at most to kFairTime after its end.
    DateTime postpone(DateTime deadline) const
    {
        if (deadline <= from) return deadline;
        return std::max(deadline, std::min(deadline + length(), until + kFairTime));
    }
    /// The same for a deadline of which the start is stored. Returns the new start.
    DateTime postponeStart(DateTime start, DateTime::Duration span) const { return postpone(start + span) - span; }
};

/// Postpones a deadline by all absences that end after `since`, in their order.
inline DateTime postpone(DateTime deadline, const std::vector<Absence>& absences, DateTime since = DateTime())
{
    for (const Absence& absence : absences)
        if (absence.until > since) deadline = absence.postpone(deadline);
    return deadline;
}
