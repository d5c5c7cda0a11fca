/*
 * Formats numbers as the chosen language writes them and looks up words for small numbers. The
 * separators come from two helpers that ask for the current language at each call, so a change of
 * language affects the next number at once. Whole numbers, decimals and pairs such as "1,200 /
 * 5,000" share the same grouping of digits, while ShortenValString replaces digits by a suffix
 * instead.
 */
#include "loc/Numbers.h"

#include "base/ValueAt.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

const char* decimalPoint()
{
    // English is reported as "en-GB", so a comparison with "en" would never match.
    const bool isEnglish = LocalizationManager::CurrentLanguageCode() == "en-GB";
    return isEnglish ? "." : ",";
}

const char* groupSeparator()
{
    const std::string language = LocalizationManager::CurrentLanguageCode();
    if (language == "de" || language == "es" || language == "tr") return ".";
    // A non-breaking space keeps the number on one line.
    if (language == "fr" || language == "ru" || language == "pl") return "\u00a0";
    return ",";
}

/// Inserts separators between thousands. `end` is the position after the last digit before the decimal point.
void groupDigits(std::string& number, size_t end)
{
    // The sign isn't a digit: without this, "-123" would become "-,123".
    const size_t start = number.starts_with('-') ? 1 : 0;
    // Works from right to left, so that an insertion doesn't move the places still to come.
    // "1234567" becomes "1234,567" and then "1,234,567".
    while (end > start + 3) {
        end -= 3;
        number.insert(end, groupSeparator());
    }
}

}

std::string FormatNumberToStringWithCommas(int64_t value)
{
    std::string number = std::to_string(value);
    groupDigits(number, number.size());
    return number;
}

std::string outOf(int64_t number, int64_t total)
{
    return FormatNumberToStringWithCommas(number) + " / " + FormatNumberToStringWithCommas(total);
}

std::string shortOutOf(double amount, double cap)
{
    // Without floor, 999.7 would be rounded and displayed as "1000", more than is there. The cap
    // is passed on as it is.
    return ShortenValString(std::floor(amount)) + " / " + ShortenValString(cap);
}

std::string ShortenValString(double value, bool havePoint, bool have1DecimalPlace)
{
    value = float(value);  // same precision as the server
    // Only decimals are rounded. Digits that a suffix replaces are cut off.
    std::string text = std::to_string(std::llround(value));
    // Negative numbers of any size end here too and get no suffix.
    if (value < 1e3) return text;
    size_t exponent = 3;
    const char* suffix = "K";
    if (value >= 1e6) {
        exponent = 6;
        suffix = "M";
    }
    if (value >= 1e9) {
        exponent = 9;
        suffix = "B";
    }
    // The value is at least 10 to the power of the exponent, so the text has more digits than are
    // cut off. 12345 gives "12" here and "34" as decimals, together "12.34K" in English.
    const std::string whole = text.substr(0, text.size() - exponent);
    if (!havePoint) return whole + suffix;

    std::string decimals = text.substr(whole.size(), have1DecimalPlace ? 1 : 2);
    while (!decimals.empty() && decimals.back() == '0') decimals.pop_back();
    return whole + (decimals.empty() ? "" : decimalPoint() + decimals) + suffix;
}

std::string shortenToTenths(double value)
{
    return ShortenValString(value, /*havePoint=*/true, /*have1DecimalPlace=*/true);
}

std::string FormatDecimal(double value, const char* format)
{
    char text[64];
    std::snprintf(text, sizeof text, format, value);
    std::string number = text;
    const size_t point = number.find('.');
    // Must come before the grouping, which would move the point and in some languages inserts
    // points of its own. "1012.50" becomes "1012,50" and then "1.012,50" in German.
    if (point != number.npos) number.replace(point, 1, decimalPoint());
    const bool hasExponent = number.find('e') != number.npos;  // "1e+20"
    // Without a decimal point, `point` is npos, and the digits end at the end of the text.
    if (!hasExponent) groupDigits(number, std::min(point, number.size()));
    return number;
}

// "%g" drops zeros at the end but keeps six significant digits, so from a million on it can switch
// to an exponent: 1234567 gives "1.23457e+06".
std::string withoutZeros(double value) { return FormatDecimal(value, "%g"); }

std::string withPercentSign(const std::string& number) { return fill(Loc::General::key_Percent(), {number}); }

std::string GetNumberStringFromNumber(int number)
{
    constexpr const char* kWords[] = {"One", "Two", "Three", "Four", "Five", "Six", "Seven", "Eight", "Nine", "Ten"};
    // The words are ends of keys, not displayed texts. 1 selects "One", the first entry.
    const std::string word = valueAt(kWords, number - 1, "");
    return word.empty() ? word : LocalizationManager::GetTranslation("General/key_" + word);
}

std::string GetWhichFinishedX(int positionHouseFinished)
{
    constexpr const char* kPlaces[] = {"First", "Second",  "Third",  "Fourth", "Fifth",
                                       "Sixth", "Seventh", "Eighth", "Ninth",  "Tenth"};
    const std::string place = valueAt(kPlaces, positionHouseFinished - 1, "");
    return place.empty() ? "ERROR positionHouseFinished"
                         : LocalizationManager::GetTranslation("General/key_WhichFinished" + place);
}

std::string GetMissingTextLocalized(int valueDisplayed)
{
    const std::string plural = Loc::General::key_MissingPlural();
    const bool hasPlural = !plural.empty();  // the tables may lack it
    // 0 and 1 take the singular, as does every number if the plural is missing.
    return hasPlural && valueDisplayed > 1 ? plural : Loc::General::key_Missing();
}
