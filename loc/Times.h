#pragma once

#include "base/DateTime.h"

#include <array>
#include <string>

/// How a time that is left is written. As it stands: "1d:2h:3m:4s".
struct TimeStyle {
    bool humanReadable = false;  // "2 Hours" for "2h"
    bool leadingZero = false;    // "02h"; not with humanReadable
    bool shortendedHrs = false;  // "2 Hrs"
    bool showColons = true;
    int numSignificantvalues = 4;  // at most so many parts
    bool ignoreAnyZero = false;    // leaves out parts that are 0
    bool spaceAroundColons = false;
};

/// "2h 3m", within a sentence.
constexpr TimeStyle kInSentence{.showColons = false, .numSignificantvalues = 2, .spaceAroundColons = true};

/// Nothing for 0 and for times that are over.
std::string FormatTimeFromSeconds(int64_t seconds, const TimeStyle& style = {});

/// "1d : 2h : 3m : 4s", as research shows it: all parts from the largest one on.
std::string GetFormattedTimeString(int64_t seconds);

/// {"1d", "1h", "1m", "01s"}; those that are 0 are empty, but for the seconds.
std::array<std::string, 4> GetSeperatedFormattedTimeFromSeconds(int64_t seconds);

/// The difference of two dates by the calendar; all parts are negative when `from` is the later one.
struct ElapsedTime {
    int64_t years = 0, months = 0, days = 0, hours = 0, minutes = 0, seconds = 0, milliseconds = 0;
};
ElapsedTime GetElapsedTime(DateTime from, DateTime to);

/// Whole days between a line of the chat and now, to the nearest.
int GetNumDaysSince(DateTime line, DateTime now);

/// "2 Years 3 Months 1 Day"; empty before the first day is over.
std::string FormatAge(DateTime from, DateTime to);

/// "2 Years 3 Months 1 Day" or "2y 3m 1d".
std::string GetFormattedServerTime(const ElapsedTime& time, bool humanReadable, bool leadingZero = false,
                                   bool semicolons = false);

/// "05/03/2024" or "05.03.2024", "09:07  05/03/2024", "09:07:03"
std::string FormatDate(DateTime date);
std::string FormatTimeAndDate(DateTime date);
std::string FormatTime(DateTime date);
