#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Hides words in texts that players write. An entry is a whole word or phrase in small or capital letters. "*" at its
/// end also matches longer words, "*" at its beginning matches inside of words, "?" matches any character.
class Censor {
public:
    explicit Censor(const std::vector<std::string>& words);

    /// Returns the text with an asterisk in place of each character of a hidden word.
    std::string CensorText(std::string_view text) const;

private:
    struct Pattern {
        std::u32string letters;
        bool matchesInsideWords = false;
        bool matchesLongerWords = false;
    };
    std::vector<Pattern> m_patterns;
};

/// Returns a text in lower case, for searches and comparisons. Databases have indexes of names in this form, so a
/// change here needs a migration that rebuilds them.
std::string inSmallLetters(std::string_view text);
/// Returns whether a text contains a part, in small or capital letters.
bool containsText(std::string_view text, std::string_view part);
/// The same for a whole word or phrase.
bool containsWord(std::string_view text, const std::string& word);
/// Returns a name in lower case, without blanks and punctuation. Letters that look alike become the same: 1, l and ı
/// become i. All names that areAlike() have the same form, but names with the same form aren't always alike. Databases
/// also have indexes of names in this form.
std::string inPlainLetters(std::string_view name);
/// Returns whether one name can be mistaken for the other, as "lulius" for "Iulius".
bool areAlike(std::string_view name, std::string_view other);
/// Returns whether the text has no visible character.
bool isBlank(std::string_view text);
/// The length of a text as text fields count it.
int countUtf16Units(std::string_view text);

/// Filters with the game's own list (assets/texts/word-filter.txt).
std::string CensorString(std::string_view text);
/// Returns whether the filter would hide a part of the text. Names of this kind are refused.
bool ProfanityDetectedInString(std::string_view text);

/// Returns whether a name can't be mistaken for another one: it has no invisible characters, no separate accents,
/// letters of only one script, and only single spaces between words.
bool isUnambiguous(std::string_view name);
/// Returns whether a player may have this name: 4 to 25 letters, digits, spaces and the characters . - _
bool isGoodName(std::string_view name);
/// Returns whether an account may have this e-mail address.
bool isGoodAddress(std::string_view email);
/// Reports forwarded to this name go to the operators of the world. Players can't have this name.
inline constexpr const char* kOfficialsName = "Battle Reports";
