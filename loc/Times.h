#pragma once

#include "base/Record.h"

#include <array>
#include <string>

// clang-format off

/// The format of a remaining time. The default is "1d:2h:3m:4s".
RECORD(TimeStyle, Record,
    (bool, humanReadable),               // "2 hours" instead of "2h"
    (bool, leadingZero),                 // "02h"; no effect with humanReadable
    (bool, shortendedHrs),               // "2 hrs" instead of "2 hours"
    (bool, showColons, true),
    (int32_t, numSignificantvalues, 4),  // maximum number of units
    (bool, ignoreAnyZero),               // leaves out units that are 0
    (bool, spaceAroundColons))           // "1d : 2h", or "1d 2h" without colons; "2 hours", not "2hours"

// clang-format on

/// "2h 3m", for sentences.
constexpr TimeStyle kInSentence{.showColons = false, .numSignificantvalues = 2, .spaceAroundColons = true};
/// "2h 3m", or "2h" if there are no minutes.
constexpr TimeStyle kShortTime{
    .showColons = false, .numSignificantvalues = 2, .ignoreAnyZero = true, .spaceAroundColons = true};

/// "1d : 2h", for how long a research or a delivery of glory will take.
constexpr TimeStyle kPlannedTime{.numSignificantvalues = 3, .ignoreAnyZero = true, .spaceAroundColons = true};

/// "1d : 2h : 3m", for a remaining time that stands alone.
constexpr TimeStyle kCountdown{.numSignificantvalues = 3, .spaceAroundColons = true};
/// "01d : 02h : 03m", which keeps its width while it runs.
constexpr TimeStyle kClock{.leadingZero = true, .numSignificantvalues = 3, .spaceAroundColons = true};

/// Empty for 0 and negative times.
std::string FormatTimeFromSeconds(int64_t seconds, const TimeStyle& style = {});
/// The same, but "0s" for 0 and negative times.
std::string timeOrZero(int64_t seconds, const TimeStyle& style);

/// "2h 3m ago"; "1s ago" for what happens now.
std::string timeAgo(int64_t seconds, const TimeStyle& style = kShortTime);

/// "2h 3m", for sentences; "1s" for what is due.
std::string timeUntil(DateTime end, DateTime now);

/// "1d : 2h : 3m : 4s", as displayed for research. Contains all units from the largest one on.
std::string GetFormattedTimeString(int64_t seconds);

/// The difference between two dates in calendar units. All of them are negative if `from` is later.
struct ElapsedTime {
    int64_t years = 0;
    int64_t months = 0;
    int64_t days = 0;
    int64_t hours = 0;
    int64_t minutes = 0;
    int64_t seconds = 0;
    int64_t milliseconds = 0;
};
ElapsedTime GetElapsedTime(DateTime from, DateTime to);

/// The number of midnights since a time.
int GetNumDaysSince(DateTime date, DateTime now);

/// "2 years 3 months 1 day"; empty on the first day.
std::string FormatAge(DateTime from, DateTime to);

/// Formats any elapsed time, not only a server's: "2 years 3 months 1 day" or "2y 3m 1d". `semicolons` puts colons
/// between the units. Seconds are left out beside hours.
std::string GetFormattedServerTime(const ElapsedTime& time, bool humanReadable, bool leadingZero = false,
                                   bool semicolons = false);

/// "05/03/2024", or "05.03.2024" in some languages.
std::string FormatDate(DateTime date);
/// "09:07  05/03/2024"
std::string FormatTimeAndDate(DateTime date);
/// "09:07:03"
std::string FormatTime(DateTime date);

// Unused part of the agreed interface:

/// Returns days, hours, minutes and seconds: {"1d", "1h", "1m", "01s"}. Units that are 0 are empty, except for the
/// seconds.
std::array<std::string, 4> GetSeperatedFormattedTimeFromSeconds(int64_t seconds);
