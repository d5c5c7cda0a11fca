#pragma once

#include <charconv>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

constexpr bool isDigit(char character) { return character >= '0' && character <= '9'; }

/// Returns the parts between the separators, which are one more than there are separators.
inline std::vector<std::string_view> split(std::string_view text, char separator)
{
    std::vector<std::string_view> parts;
    size_t end = text.find(separator);
    while (end != text.npos) {
        parts.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
        end = text.find(separator);
    }
    parts.push_back(text);
    return parts;
}

/// Returns the text without the spaces at its ends.
inline std::string_view trimmed(std::string_view text)
{
    const auto first = text.find_first_not_of(' ');
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

/// Returns the text with `value` in place of each `placeholder`.
inline std::string replaced(std::string text, std::string_view placeholder, std::string_view value)
{
    size_t position = text.find(placeholder);
    while (position != text.npos) {
        text.replace(position, placeholder.size(), value);
        position = text.find(placeholder, position + value.size());
    }
    return text;
}

/// Adds a part to a text, with the separator between them if neither is empty.
inline void addPart(std::string& text, std::string_view separator, std::string_view part)
{
    if (!text.empty() && !part.empty()) text += separator;
    text += part;
}

/// Returns the number of bytes of a character in UTF-8 that begins with this byte; 0 if none does.
constexpr size_t lengthOfCharacter(uint8_t first)
{
    if (first < 0x80) return 1;
    if (first >= 0xC2 && first < 0xE0) return 2;
    if (first >= 0xE0 && first < 0xF0) return 3;
    return first >= 0xF0 && first < 0xF5 ? 4 : 0;
}

/// Returns the number if the whole text is one.
template <class Number> std::optional<Number> numberIn(std::string_view text)
{
    Number number{};
    const char* last = text.data() + text.size();
    const auto [end, error] = std::from_chars(text.data(), last, number);
    return error == std::errc() && end == last ? std::optional(number) : std::nullopt;
}

/// Returns the number with leading zeros: "007".
inline std::string digits(int number, size_t count)
{
    std::string text = std::to_string(number);
    return text.size() < count ? std::string(count - text.size(), '0') + text : text;
}

/// "MCMXCIV"; empty below 1 and above 3999.
inline std::string ToRomanNumeral(int number)
{
    constexpr struct {
        int value;
        const char* sign;
    } kSigns[] = {{1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
                  {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    std::string numeral;
    constexpr int kLargest = 3999;  // larger numbers would need a sign for 5000
    if (number > kLargest) return numeral;
    for (const auto& [value, sign] : kSigns)
        for (; number >= value; number -= value) numeral += sign;
    return numeral;
}
