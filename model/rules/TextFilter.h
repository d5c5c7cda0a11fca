#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Hides words in texts that players write. An entry is a word or a phrase; it matches as a whole, in any case of
/// letters.
/// "*" at its end takes the rest of the word along, "*" at its beginning matches inside a word, "?" is any one
/// character.
class Censor {
public:
    explicit Censor(const std::vector<std::string>& words);

    /// The text with an asterisk for each character of a hidden word.
    std::string CensorText(std::string_view text) const;

private:
    struct Pattern {
        std::u32string letters;
        bool anywhere = false;
        bool wholeRest = false;
    };
    std::vector<Pattern> m_patterns;
};

/// For looking up and comparing: the same whatever the case of the letters. The world's file has indexes of names in
/// this form.
std::string inSmallLetters(std::string_view text);
/// Nothing that could be read.
bool isBlank(std::string_view text);
/// As text fields count it: signs beyond the common ones are two units long.
int countUnits(std::string_view text);

/// Filters by the game's own list (assets/texts/word-filter.txt).
std::string CensorString(std::string_view text);
/// Names are refused when something in them would be hidden.
bool ProfanityDetectedInString(std::string_view text);

/// Whether a name looks like no other one: nothing in it is invisible, its letters are of one script, and its blanks
/// stand alone between words.
bool isUnmistakable(std::string_view name);
/// What people may call themselves: 4 to 25 letters, digits, blanks and the signs . - _
bool isGoodName(std::string_view name);
/// Reports that are forwarded to this name reach those who run the world. No player can have it.
constexpr const char* kOfficialsName = "Battle Reports";
