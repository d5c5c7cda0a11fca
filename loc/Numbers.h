#pragma once

#include <concepts>
#include <cstdint>
#include <string>

/// "12,345", with the separator of the chosen language.
std::string FormatNumberToStringWithCommas(int64_t value);
/// The same for an amount that grows by fractions. They are cut off, so that it isn't overstated.
inline std::string wholeNumber(double value) { return FormatNumberToStringWithCommas(int64_t(value)); }

/// "1,200 / 5,000"
std::string outOf(int64_t number, int64_t total);
/// "1.2K / 5K", for goods in a store.
std::string shortOutOf(double amount, double cap);

/// "12.34K", or without `havePoint` "12K": digits that a suffix replaces are cut. Decimals are rounded, so pass whole
/// numbers for what the player has.
std::string ShortenValString(double value, bool havePoint = true, bool have1DecimalPlace = false);
/// "12.3K", for narrow places.
std::string shortenToTenths(double value);

/// "1,012.50" in the format of the chosen language. `format` is a printf format for a double.
std::string FormatDecimal(double value, const char* format = "%.2f");

/// "2.5", but "2" instead of "2.0".
std::string withoutZeros(double value);

/// Puts the percent sign where the chosen language writes it: "15%", "15 %", "%15".
std::string withPercentSign(const std::string& number);
std::string withPercentSign(std::integral auto number) { return withPercentSign(std::to_string(number)); }

/// "one" to "ten"; empty for other numbers.
std::string GetNumberStringFromNumber(int number);
/// "first" to "tenth": the final place of a house when a world has ended.
std::string GetWhichFinishedX(int positionHouseFinished);
/// The word "missing" after a number, in the singular or plural.
std::string GetMissingTextLocalized(int valueDisplayed);
