#include "loc/Times.h"

#include "loc/texts/General.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>

using namespace std::chrono;

namespace {

constexpr int64_t kDay = 24h / 1s;

std::string digits(int64_t number, bool isTwoDigits)
{
    std::string text = std::to_string(number);
    return isTwoDigits && text.size() < 2 ? "0" + text : text;
}

void removeTrailingColon(std::string& text)
{
    if (text.ends_with(':')) text.pop_back();
}

struct Calendar {
    explicit Calendar(DateTime date)
        : day(sys_days(year{1} / 1 / 1) + days(date.sinceYearOne() / 24h)),
          date(day),
          seconds(date.sinceYearOne() % 24h / 1s)
    {
    }
    int hour() const { return int(seconds / 3600); }
    int minute() const { return int(seconds / 60 % 60); }
    int second() const { return int(seconds % 60); }

    sys_days day;
    year_month_day date;
    int64_t seconds;  // since midnight
};

// The same day some months later. The 31st becomes the last day of a shorter month.
DateTime plusMonths(DateTime from, int64_t count)
{
    const Calendar start(from);
    const auto month = start.date.year() / start.date.month() + months(count);
    const auto last = (month / std::chrono::last).day();
    const auto moved = sys_days(month / std::min(start.date.day(), last)) - start.day;
    return from + moved;
}

template <class... Numbers> std::string formatted(const char* pattern, Numbers... numbers)
{
    char text[64];
    std::snprintf(text, sizeof text, pattern, numbers...);
    return text;
}

}

std::string FormatTimeFromSeconds(int64_t seconds, const TimeStyle& style)
{
    if (seconds <= 0) return {};
    using namespace Loc::General;
    enum Unit { Days, Hours, Minutes, Seconds };
    const int64_t parts[] = {seconds / kDay, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60};
    const auto clockUnit = [](int unit) {
        switch (unit) {
        case Days: return key_ClockD();
        case Hours: return key_ClockH();
        case Minutes: return key_ClockM();
        default: return key_ClockS();
        }
    };
    const auto wordOfUnit = [&](int unit, bool isOne) {
        switch (unit) {
        case Days: return isOne ? key_Day() : key_Days();
        case Hours:
            if (isOne) return key_Hour();
            return style.shortendedHrs ? key_Hrs() : key_Hours();
        case Minutes: return isOne ? key_MinuteMin() : key_Mins();
        default: return isOne ? key_Sec() : key_Secs();
        }
    };

    std::string text;
    int shown = 0;
    bool hasLarger = false;
    for (int unit = Days; unit <= Seconds && shown < style.numSignificantvalues; ++unit) {
        const int64_t number = parts[unit];
        const bool isWritten = number > 0 || (hasLarger && !style.ignoreAnyZero);
        hasLarger |= number > 0;
        if (!isWritten) continue;
        if (style.spaceAroundColons && !text.empty()) text += ' ';
        text += digits(number, style.leadingZero && !style.humanReadable);
        if (style.humanReadable && style.spaceAroundColons) text += ' ';
        text += style.humanReadable ? wordOfUnit(unit, number <= 1) : clockUnit(unit);
        if (unit != Seconds && style.showColons) text += style.spaceAroundColons ? " :" : ":";
        ++shown;
    }
    removeTrailingColon(text);
    if (text.ends_with(' ')) text.pop_back();  // the space before a unit that was left out
    return text;
}

std::string GetFormattedTimeString(int64_t seconds)
{
    seconds = std::max<int64_t>(seconds, 0);
    std::string text;
    using namespace Loc::General;
    if (seconds >= kDay) text += std::to_string(seconds / kDay) + key_ClockD() + " : ";
    if (seconds >= 3600) text += std::to_string(seconds / 3600 % 24) + key_ClockH() + " : ";
    if (seconds >= 60) text += std::to_string(seconds / 60 % 60) + key_ClockM() + " : ";
    return text + std::to_string(seconds % 60) + key_ClockS();
}

std::array<std::string, 4> GetSeperatedFormattedTimeFromSeconds(int64_t seconds)
{
    seconds = std::max<int64_t>(seconds, 0);
    using namespace Loc::General;
    const auto part = [](int64_t number, const std::string& unit) {
        return number > 0 ? std::to_string(number) + unit : std::string();
    };
    return {part(seconds / kDay, key_ClockD()), part(seconds / 3600 % 24, key_ClockH()),
            part(seconds / 60 % 60, key_ClockM()), digits(seconds % 60, true) + key_ClockS()};
}

ElapsedTime GetElapsedTime(DateTime from, DateTime to)
{
    if (from > to) {
        const ElapsedTime back = GetElapsedTime(to, from);
        return {-back.years, -back.months, -back.days, -back.hours, -back.minutes, -back.seconds, -back.milliseconds};
    }
    int64_t count = (Calendar(to).date.year() - Calendar(from).date.year()).count() * 12 + 12;
    while (count > 0 && plusMonths(from, count) > to) --count;
    const int64_t remaining = (to - plusMonths(from, count)) / 1ms;
    return {count / 12,
            count % 12,
            remaining / 1000 / kDay,
            remaining / 3'600'000 % 24,
            remaining / 60'000 % 60,
            remaining / 1000 % 60,
            remaining % 1000};
}

int GetNumDaysSince(DateTime line, DateTime now)
{
    return int(std::nearbyint(std::chrono::duration<double>(now - line) / 24h));
}

std::string FormatAge(DateTime from, DateTime to)
{
    const ElapsedTime age = GetElapsedTime(from, to);
    return GetFormattedServerTime({.years = age.years, .months = age.months, .days = age.days}, true);
}

std::string GetFormattedServerTime(const ElapsedTime& time, bool humanReadable, bool leadingZero, bool semicolons)
{
    using namespace Loc::General;
    std::string text;
    const auto write = [&](int64_t number, const std::string& singular, const std::string& many,
                           const std::string& brief) {
        if (humanReadable) text += digits(number, false) + " " + (number == 1 ? singular : many);
        else text += digits(number, leadingZero) + brief;
    };
    const auto gap = [&] {
        if (!text.empty() && text.back() != ' ') text += ' ';
    };
    const bool hasYears = time.years > 0;
    const bool hasMonths = hasYears || time.months > 0;
    const char* const colon = semicolons ? " :" : "";
    const char* const colonOrSpace = semicolons ? colon : " ";
    if (hasYears) {
        write(time.years, key_Year(), key_Years(), key_ClockY());
        text += colonOrSpace;
    }
    if (hasMonths) {
        write(time.months, key_Month(), key_Months(), key_ClockM());
        text += colonOrSpace;
    }
    if (hasMonths || time.days > 0) {
        write(time.days, key_Day(), key_Days(), key_ClockD());
        text += colon;
    }
    if (time.hours > 0) {
        gap();
        write(time.hours, key_Hour(), key_Hours(), key_ClockH());
        text += colon;
    }
    if (time.minutes > 0) {
        gap();
        write(time.minutes, key_MinuteMin(), key_Mins(), key_ClockM());
        text += colon;
    }
    if (time.seconds > 0 && time.hours < 1) {
        gap();
        write(time.seconds, key_Sec(), key_Secs(), key_ClockS());
    }
    removeTrailingColon(text);
    return text;
}

std::string FormatDate(DateTime date)
{
    const Calendar at(date);
    // English, French and Spanish use slashes, the other languages points.
    const std::string language = LocalizationManager::CurrentLanguageCode();
    const bool hasPoints = language == "de" || language == "pl" || language == "ru" || language == "tr";
    return formatted(hasPoints ? "%02u.%02u.%04d" : "%02u/%02u/%04d", unsigned(at.date.day()),
                     unsigned(at.date.month()), int(at.date.year()));
}

std::string FormatTimeAndDate(DateTime date)
{
    const Calendar at(date);
    return formatted("%02d:%02d  ", at.hour(), at.minute()) + FormatDate(date);
}

std::string FormatTime(DateTime date)
{
    const Calendar at(date);
    return formatted("%02d:%02d:%02d", at.hour(), at.minute(), at.second());
}
