/*
 * Pins the exact output of the formatters for numbers, durations, calendar ages and dates. Most
 * tests run a table of inputs and expected texts. The words and separators depend on the language
 * that LocalizationManager holds for the whole program, so the tests load the texts first, and the
 * one that switches languages goes back to English at the end.
 */
#include "base/Settings.h"
#include "base/Texts.h"
#include "loc/Labels.h"
#include "loc/LocalizationManager.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/tests/LoadTexts.h"

#include <gtest/gtest.h>

namespace {

TEST(Formats, numbersAreCutNotRounded)
{
    // Digits beyond the allowed places are dropped: 12,345 is 12.345K and becomes "12.34K", or
    // "12.3K" with one place. Zeros at the end go as well, so 1050 with one place is "1K", not
    // "1.0K".
    const struct {
        double value;
        bool havePoint;
        bool have1DecimalPlace;
        const char* text;
    } cases[] = {
        {999, true, false, "999"},
        {1000, true, false, "1K"},
        {1050, true, false, "1.05K"},
        {1050, true, true, "1K"},
        {1500, false, false, "1K"},
        {12'345, true, false, "12.34K"},
        {12'345, true, true, "12.3K"},
        {12'300, true, false, "12.3K"},
        {1'999'999, false, false, "1M"},
        {1'234'567, true, false, "1.23M"},
        {1'234'567'890, true, false, "1.23B"},
        {999'999'999, true, false, "1B"},  // the nearest float is a billion
        {0, true, false, "0"},
    };
    for (const auto& [value, havePoint, have1DecimalPlace, text] : cases)
        EXPECT_EQ(ShortenValString(value, havePoint, have1DecimalPlace), text) << value;

    EXPECT_EQ(FormatNumberToStringWithCommas(0), "0");
    EXPECT_EQ(FormatNumberToStringWithCommas(-1'234'567), "-1,234,567");
    // The sign doesn't count as a digit, so three digits get no comma.
    EXPECT_EQ(FormatNumberToStringWithCommas(-999), "-999");
    EXPECT_EQ(ToRomanNumeral(1994), "MCMXCIV");
    // 4000 is beyond the range of the numerals and gives an empty text.
    EXPECT_EQ(ToRomanNumeral(4000), "");
}

TEST(Formats, remainingTimes)
{
    loadTexts();
    // In seconds
    constexpr int64_t kDay = 24h / 1s;
    // Dividing one duration by another gives a plain number, here 3600.
    constexpr int64_t kHour = 1h / 1s;
    constexpr int64_t kMinute = 1min / 1s;
    // A unit that is 0 uses up one of the allowed units unless it is ignored. With two units, 1
    // day and 5 minutes is "1d:0h", but "1d:5m" with ignoreAnyZero. Units above the first one that
    // isn't 0 never appear.
    const struct {
        int64_t seconds;
        TimeStyle style;
        const char* text;
    } cases[] = {
        {0, {}, ""},
        {-5, {}, ""},
        {kDay + 2 * kHour + 3 * kMinute + 4, {}, "1d:2h:3m:4s"},
        {kHour, {}, "1h:0m:0s"},
        {kHour, {.ignoreAnyZero = true}, "1h"},
        {kDay + 5 * kMinute, {.numSignificantvalues = 2, .ignoreAnyZero = true}, "1d:5m"},
        {kDay + 5 * kMinute, {.numSignificantvalues = 2}, "1d:0h"},
        {kMinute + 5, {.leadingZero = true}, "01m:05s"},
        {2 * kHour + kMinute,
         {.humanReadable = true,
          .shortendedHrs = true,
          .showColons = false,
          .ignoreAnyZero = true,
          .spaceAroundColons = true},
         "2 hrs 1 min"},
        {kMinute + 5, {.spaceAroundColons = true}, "1m : 5s"},
    };
    for (const auto& [seconds, style, text] : cases) EXPECT_EQ(FormatTimeFromSeconds(seconds, style), text) << seconds;

    EXPECT_EQ(timeAgo(2 * kHour), "2h ago");
    // Negative times, as from clocks that differ, are raised to one second.
    EXPECT_EQ(timeAgo(-1), "1s ago");
    EXPECT_EQ(GetFormattedTimeString(kDay + 2 * kHour + 3 * kMinute + 4), "1d : 2h : 3m : 4s");
    EXPECT_EQ(GetFormattedTimeString(kHour), "1h : 0m : 0s");
    // Only the seconds are padded to two digits.
    EXPECT_EQ(GetSeperatedFormattedTimeFromSeconds(kDay + kHour + kMinute + 1),
              (std::array<std::string, 4>{"1d", "1h", "1m", "01s"}));
}

TEST(Formats, agesFollowTheCalendar)
{
    loadTexts();
    const auto date = [](const char* text) { return DateTime::fromText(text).value(); };
    // 31 January plus one month would be 31 February, so it is cut to the 29th of the leap year:
    // one month and no days.
    const auto leap = GetElapsedTime(date("2028-01-31T00:00:00Z"), date("2028-02-29T00:00:00Z"));
    EXPECT_EQ(leap.months, 1);
    EXPECT_EQ(leap.days, 0);
    // One year leads to 5 March 2025, 11 months to 5 February 2026, and 27 days to 4 March, as
    // that February has 28 days. One hour remains.
    const auto age = GetElapsedTime(date("2024-03-05T09:07:03Z"), date("2026-03-04T10:07:03Z"));
    EXPECT_EQ(GetFormattedServerTime(age, true), "1 year 11 months 27 days 1 hour");
    // At the end only the colon is removed, not the space before it.
    EXPECT_EQ(GetFormattedServerTime({.years = 1, .months = 2, .days = 3}, false, false, true), "1y :2m :3d ");
    EXPECT_EQ(GetElapsedTime(date("2026-03-04T00:00:00Z"), date("2024-03-04T00:00:00Z")).years, -2);

    EXPECT_EQ(FormatTimeAndDate(date("2024-03-05T09:07:03Z")), "09:07  05/03/2024");
    EXPECT_EQ(FormatTime(date("2024-03-05T09:07:03Z")), "09:07:03");
}

TEST(Formats, dependOnTheLanguage)
{
    loadTexts();
    MemorySettings settings;
    const DateTime time = DateTime::fromText("2024-03-05T09:07:03Z").value();
    const struct {
        const char* language;
        const char* number;
        const char* shortened;
        const char* decimal;
        const char* date;
        const char* label;
    } cases[] = {
        {"en", "12,345", "12.34K", "-5,000.50", "05/03/2024", "Cost:"},
        {"de", "12.345", "12,34K", "-5.000,50", "05.03.2024", "Cost:"},
        {"fr", "12\u00a0345", "12,34K", "-5\u00a0000,50", "05/03/2024", "Cost\u00a0:"},
        {"ru", "12\u00a0345", "12,34K", "-5\u00a0000,50", "05.03.2024", "Cost:"},
    };
    // The language must be set before the calls, since the formatters take it from
    // LocalizationManager and not from an argument.
    for (const auto& [language, number, shortened, decimal, date, label] : cases) {
        LocalizationManager::SetLanguageToX(settings, language);
        EXPECT_EQ(FormatNumberToStringWithCommas(12'345), number) << language;
        EXPECT_EQ(ShortenValString(12'345, true), shortened) << language;
        EXPECT_EQ(FormatDecimal(-5000.5), decimal) << language;
        EXPECT_EQ(FormatDate(time), date) << language;
        EXPECT_EQ(withColon("Cost"), label) << language;
    }
    // Without this, later tests in the same program would get Russian separators and texts.
    LocalizationManager::SetLanguageToX(settings, "en");
}

}
