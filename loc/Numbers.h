#pragma once

#include <cstdint>
#include <string>

/// "12,345" in the digits of the chosen language: a comma, a point or a space between groups of three.
std::string FormatNumberToStringWithCommas(int64_t value);

/// "12K", or with a point "12.34K". Digits are cut, never rounded, so that nobody sees more than he has.
std::string ShortenValString(double value, bool havePoint, bool have1DecimalPlace = false);

/// "1,012.5" in the digits of the chosen language; `format` is one of printf's for a double.
std::string FormatDecimal(double value, const char* format = "%.2f");

/// "MCMXCIV"; empty for 0 and for numbers that Romans did not write, below 0 and above 3999.
std::string ToRomanNumeral(int number);

/// "one" to "ten"; empty for others.
std::string GetNumberStringFromNumber(int number);
/// "first" to "tenth", the place that a house took when its world ended.
std::string GetWhichFinishedX(int positionHouseFinished);
/// "missing", after a number of things.
std::string GetMissingTextLocalized(int valueDisplayed);
