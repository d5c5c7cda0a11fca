/*
 * Formats durations, dates and ages as localized text and calculates the calendar difference
 * between two moments. Durations go through FormatTimeFromSeconds(), which returns an empty text
 * below 1 second; timeAgo(), timeOrZero() and timeUntil() therefore deal with such values before
 * calling it. Dates and clock times are read from a Calendar, which is built from a DateTime.
 * FormatAge() takes years, months and days from GetElapsedTime() and passes them to
 * GetFormattedServerTime(), which has its own rules for zeros and plurals.
 */
#include "loc/Times.h"

#include "base/Texts.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"

#include <algorithm>
#include <chrono>

using namespace std::chrono;

namespace {

// In seconds
constexpr int64_t kDay = 24h / 1s;
// Dividing two durations gives a plain number: 3600 here, 60 for the minute and 86400 for the day.
constexpr int64_t kHour = 1h / 1s;
constexpr int64_t kMinute = 1min / 1s;

std::string numberText(int64_t number, bool hasLeadingZero) { return digits(int(number), hasLeadingZero ? 2 : 1); }

void removeTrailingColon(std::string& text)
{
    if (text.ends_with(':')) text.pop_back();
}

/// The year, month and day of a DateTime, and its time of day.
struct Calendar {
    // moment.day() is 0 on 1 January of the year 1, so the days are added to that date. The
    // remainder after whole days is the time of day.
    explicit Calendar(DateTime moment)
        : day(sys_days(year{1} / 1 / 1) + days(moment.day())),
          date(day),
          seconds(moment.sinceYearOne() % 24h / 1s)
    {
    }
    int hour() const { return int(seconds / kHour); }
    // With 45000 seconds since midnight, 45000 / 60 gives 750 minutes, and 750 % 60 leaves 30: the
    // time is 12:30.
    int minute() const { return int(seconds / kMinute % 60); }
    int second() const { return int(seconds % 60); }

    // Must stay declared before `date`: members are initialized in the order of their declaration,
    // and `date` is calculated from `day`.
    sys_days day;
    year_month_day date;
    int64_t seconds;  // since midnight
};

/// Returns the same day some months later. The 31st becomes the last day of a shorter month.
DateTime plusMonths(DateTime from, int64_t count)
{
    const Calendar start(from);
    // Calculates with year and month alone, because the same day may not exist in the new month.
    // 31 January plus one month gives 28 or 29 February.
    const auto month = start.date.year() / start.date.month() + months(count);
    const auto lastDay = (month / last).day();
    const auto passedDays = sys_days(month / std::min(start.date.day(), lastDay)) - start.day;
    // Only whole days are added, so the time of day is kept.
    return from + passedDays;
}

}

std::string FormatTimeFromSeconds(int64_t seconds, const TimeStyle& style)
{
    if (seconds < 1) return {};
    using namespace Loc::General;
    enum Unit { Days, Hours, Minutes, Seconds };
    // 93784 seconds become 1 day, 2 hours, 3 minutes and 4 seconds. The days have no upper bound,
    // since there is no larger unit.
    const int64_t parts[] = {seconds / kDay, seconds / kHour % 24, seconds / kMinute % 60, seconds % 60};
    const auto clockUnit = [](int unit) {
        switch (unit) {
        case Days: return key_ClockD();
        case Hours: return key_ClockH();
        case Minutes: return key_ClockM();
        default: return key_ClockS();
        }
    };
    const auto wordOfUnit = [&](int unit, bool isSingular) {
        switch (unit) {
        case Days: return isSingular ? key_Day() : key_Days();
        case Hours:
            if (isSingular) return key_Hour();
            return style.shortendedHrs ? key_Hrs() : key_Hours();
        case Minutes: return isSingular ? key_MinuteMin() : key_Mins();
        default: return isSingular ? key_Sec() : key_Secs();
        }
    };

    std::string text;
    int numWritten = 0;
    bool hasLargerUnit = false;
    // Stops after the requested number of units and drops the rest without rounding: with two,
    // 93784 seconds show as 1 day and 2 hours. Skipped units don't count.
    for (int unit = Days; unit <= Seconds && numWritten < style.numSignificantvalues; ++unit) {
        const int64_t number = parts[unit];
        // Zeros before the first positive unit are left out, later ones depend on the style. With
        // two units, 3605 seconds give 1 hour and 0 minutes, but 1 hour and 5 seconds with
        // ignoreAnyZero.
        const bool isWritten = number > 0 || (hasLargerUnit && !style.ignoreAnyZero);
        hasLargerUnit |= number > 0;
        if (!isWritten) continue;
        // A time within a sentence, such as "2h 3m", isn't divided between two lines.
        if (style.spaceAroundColons && !text.empty()) text += style.showColons || style.humanReadable ? " " : "\u00a0";
        text += numberText(number, style.leadingZero && !style.humanReadable);
        if (style.humanReadable && style.spaceAroundColons) text += ' ';
        const bool isSingular = number < 2;  // "0 hour", "1 hour"
        text += style.humanReadable ? wordOfUnit(unit, isSingular) : clockUnit(unit);
        // Whether another unit follows isn't known yet, so the colon after the last one is removed
        // below the loop.
        if (unit != Seconds && style.showColons) text += style.spaceAroundColons ? " :" : ":";
        ++numWritten;
    }
    removeTrailingColon(text);
    if (text.ends_with(' ')) text.pop_back();  // the space before the removed colon
    return text;
}

std::string timeAgo(int64_t seconds, const TimeStyle& style)
{
    // At least 1 second, because the sentence would otherwise contain an empty time.
    return fill(Loc::General::key_timeAgo(), {FormatTimeFromSeconds(std::max<int64_t>(1, seconds), style)});
}

std::string timeOrZero(int64_t seconds, const TimeStyle& style)
{
    if (seconds > 0) return FormatTimeFromSeconds(seconds, style);
    return style.humanReadable ? "0 " + Loc::General::key_Secs() : "0" + Loc::General::key_ClockS();
}

std::string timeUntil(DateTime end, DateTime now)
{
    // A moment that has passed or is less than a second away shows as 1 second.
    return FormatTimeFromSeconds(std::max<int64_t>(1, (end - now) / 1s), kInSentence);
}

std::string GetFormattedTimeString(int64_t seconds) { return timeOrZero(seconds, {.spaceAroundColons = true}); }

ElapsedTime GetElapsedTime(DateTime from, DateTime to)
{
    // Calculates the difference in the right order and negates each part, so all parts have the
    // same sign or are 0.
    if (from > to) {
        const ElapsedTime time = GetElapsedTime(to, from);
        return {-time.years, -time.months, -time.days, -time.hours, -time.minutes, -time.seconds, -time.milliseconds};
    }
    // Just the difference of the year numbers: from 31 December to 1 January it is 1, although no
    // month has passed. The loop below corrects this.
    const int64_t numYears = (Calendar(to).date.year() - Calendar(from).date.year()).count();
    int64_t numMonths = (numYears + 1) * 12;  // at least one too many; reduced until `to` isn't exceeded
    while (numMonths > 0 && plusMonths(from, numMonths) > to) --numMonths;
    // Each attempt counts from `from`, so shortened months don't add up. From 31 January to 1
    // March 2023, one month leads to 28 February, and 1 day remains.
    const auto remaining = to - plusMonths(from, numMonths);
    return {.years = numMonths / 12,
            .months = numMonths % 12,
            .days = remaining / 24h,
            .hours = remaining / 1h % 24,
            .minutes = remaining / 1min % 60,
            .seconds = remaining / 1s % 60,
            .milliseconds = remaining / 1ms % 1000};
}

// Counts changes of date, not periods of 24 hours: from 23:59 to 00:01 is 1 day.
int GetNumDaysSince(DateTime date, DateTime now) { return int(now.day() - date.day()); }

std::string FormatAge(DateTime from, DateTime to)
{
    const ElapsedTime age = GetElapsedTime(from, to);
    // Hours and smaller units are left out, so an age of less than one day gives an empty text.
    return GetFormattedServerTime({.years = age.years, .months = age.months, .days = age.days}, /*humanReadable=*/true);
}

std::string GetFormattedServerTime(const ElapsedTime& time, bool humanReadable, bool leadingZero, bool semicolons)
{
    using namespace Loc::General;
    std::string text;
    const auto write = [&](int64_t number, const std::string& singular, const std::string& plural,
                           const std::string& abbreviation) {
        // Here 0 takes the plural, unlike in FormatTimeFromSeconds().
        if (humanReadable) text += std::to_string(number) + " " + (number == 1 ? singular : plural);
        else text += numberText(number, leadingZero) + abbreviation;
    };
    const auto addSpace = [&] {
        // Without colons, the months are followed by a space but the days aren't; this avoids both
        // a double and a missing space.
        if (!text.empty() && text.back() != ' ') text += ' ';
    };
    const bool hasYears = time.years > 0;
    const bool hasMonths = hasYears || time.months > 0;
    // In spite of its name, `semicolons` adds colons: "1y :2m :3d : 4h : 5m" instead of "1y 2m 3d 4h 5m".
    const char* const colon = semicolons ? " :" : "";
    const char* const colonOrSpace = semicolons ? " :" : " ";
    if (hasYears) {
        write(time.years, key_Year(), key_Years(), key_ClockY());
        text += colonOrSpace;
    }
    if (hasMonths) {
        write(time.months, key_Month(), key_Months(), key_ClockM());
        text += colonOrSpace;
    }
    // Once a larger unit is written, months and days follow even if they are 0: "1y 0m 3d". Hours,
    // minutes and seconds are skipped if they are 0.
    if (hasMonths || time.days > 0) {
        write(time.days, key_Day(), key_Days(), key_ClockD());
        text += colon;
    }
    if (time.hours > 0) {
        addSpace();
        write(time.hours, key_Hour(), key_Hours(), key_ClockH());
        text += colon;
    }
    if (time.minutes > 0) {
        addSpace();
        write(time.minutes, key_MinuteMin(), key_Mins(), key_ClockM());
        text += colon;
    }
    // Seconds are dropped as soon as there are hours, but not because of days: 2 days, 5 minutes
    // and 7 seconds keep theirs.
    if (time.seconds > 0 && time.hours < 1) {
        addSpace();
        write(time.seconds, key_Sec(), key_Secs(), key_ClockS());
    }
    removeTrailingColon(text);
    return text;
}

std::string FormatDate(DateTime date)
{
    const Calendar calendar(date);
    // English, French and Spanish use slashes, the other languages points.
    const std::string language = LocalizationManager::CurrentLanguageCode();
    const bool hasPoints = language == "de" || language == "pl" || language == "ru" || language == "tr";
    const char* const separator = hasPoints ? "." : "/";
    // The day comes before the month in all languages: 5 March 2024 is 05/03/2024 or 05.03.2024.
    return digits(int(unsigned(calendar.date.day())), 2) + separator + digits(int(unsigned(calendar.date.month())), 2) +
           separator + digits(int(calendar.date.year()), 4);
}

std::string FormatTimeAndDate(DateTime date)
{
    const Calendar calendar(date);
    return digits(calendar.hour(), 2) + ":" + digits(calendar.minute(), 2) + "  " + FormatDate(date);
}

std::string FormatTime(DateTime date)
{
    const Calendar calendar(date);
    return digits(calendar.hour(), 2) + ":" + digits(calendar.minute(), 2) + ":" + digits(calendar.second(), 2);
}

// Unused part of the agreed interface:

std::array<std::string, 4> GetSeperatedFormattedTimeFromSeconds(int64_t seconds)
{
    // Negative durations count as 0, which leaves the first three texts empty.
    seconds = std::max<int64_t>(0, seconds);
    using namespace Loc::General;
    const auto withUnit = [](int64_t number, const std::string& unit) {
        return number > 0 ? std::to_string(number) + unit : "";
    };
    // The positions are fixed: days, hours, minutes, seconds. A part that is 0 stays as an empty
    // text, except the seconds, which are written with two digits: 3605 seconds fill only the
    // second and the last text, the latter with 05.
    return {withUnit(seconds / kDay, key_ClockD()), withUnit(seconds / kHour % 24, key_ClockH()),
            withUnit(seconds / kMinute % 60, key_ClockM()),
            numberText(seconds % 60, /*hasLeadingZero=*/true) + key_ClockS()};
}
