/*
 * Checks, compares and censors the texts that players write, such as names, e-mail addresses and
 * messages. The bytes are UTF-8, so decoded() turns them into one number per character, the
 * functions work on these numbers, and append() writes them back. Two functions for names build on
 * lettersOf(): inPlainLetters() gives a form to store and look up, and areAlike() compares two
 * names more strictly. The word filter turns its list into patterns once and then overwrites hits
 * in a text; detection censors the text and looks for a difference.
 */
#include "model/rules/TextFilter.h"

#include "base/Resources.h"
#include "base/Texts.h"
#include "model/rules/Characters.h"
#include "model/rules/GameSettings.h"

#include <algorithm>
#include <span>

using Characters::isWordCharacter;
using Characters::lowered;

namespace {

/// Invalid bytes are stored from this number on, so that every text can be restored exactly.
constexpr char32_t kBrokenByte = 0x110000;

// The first byte of a character tells its length, and the following ones add six bits each. "é" is
// C3 A9: C3 & 1F leaves 3, then 3 << 6 | 29 gives E9. A byte that fits no such sequence is stored
// alone, and reading goes on at the very next byte, so that good characters after it aren't lost.
std::u32string decoded(std::string_view text)
{
    std::u32string characters;
    for (size_t i = 0; i < text.size();) {
        const auto first = uint8_t(text[i]);
        const size_t length = lengthOfCharacter(first);
        char32_t character = length < 2 ? first : first & (0x7F >> length);  // without the bits that tell the length
        // The length is checked here so that the loop never reads past the end; a character cut
        // off there counts as broken.
        bool isWhole = length > 0 && i + length <= text.size();
        for (size_t k = 1; isWhole && k < length; ++k) {
            isWhole = (uint8_t(text[i + k]) & 0xC0) == 0x80;
            character = character << 6 | (uint8_t(text[i + k]) & 0x3F);
        }
        characters += isWhole ? character : kBrokenByte + first;
        i += isWhole ? length : 1;
    }
    return characters;
}

// The reverse of decoded(). U+20AC lies below 0x10000 and takes three bytes: E0 | 2, 80 | 2 and 80
// | 2C, thus E2 82 AC. Numbers from kBrokenByte on are caught first, since the last branch would
// write four bytes for them instead of the one they stand for.
void append(std::string& text, char32_t character)
{
    const auto appendTail = [&](int shift) { text += char(0x80 | (character >> shift & 0x3F)); };
    if (character >= kBrokenByte) text += char(character - kBrokenByte);
    else if (character < 0x80) text += char(character);
    else if (character < 0x800) {
        text += char(0xC0 | character >> 6);
        appendTail(0);
    } else if (character < 0x10000) {
        text += char(0xE0 | character >> 12);
        appendTail(6);
        appendTail(0);
    } else {
        text += char(0xF0 | character >> 18);
        appendTail(12);
        appendTail(6);
        appendTail(0);
    }
}

// The ends of the text count as characters outside of words: "ab cd" has boundaries at 0, 2, 3 and
// 5, and an empty text has none.
bool isBoundary(const std::u32string& text, size_t position)
{
    return (position > 0 && isWordCharacter(text[position - 1])) !=
           (position < text.size() && isWordCharacter(text[position]));
}

/// Returns the Latin letter that looks like a small Greek or Cyrillic one. It is enough if their capitals look alike:
/// "в" becomes "b", because "В" looks like "B".
char32_t inLatin(char32_t small)
{
    constexpr char32_t kDotlessI = 0x131;
    if (small == kDotlessI) return U'i';
    // Both strings are read by the same index, so a new pair must go to the same place in each.
    // The assertion notices a missing letter but not a shifted one.
    constexpr std::u32string_view kForeign = U"авекмнорстухѕіјһԁԛԝёїαβεζηικμνορτυχ";
    constexpr std::u32string_view kLatin = U"abekmhopctyxsijhdqwëïabezhikmnoptyx";
    static_assert(kForeign.size() == kLatin.size());
    const size_t index = kForeign.find(small);
    return index == kForeign.npos ? small : kLatin[index];
}

/// Returns the same letter for all characters that look alike as small letters or as capitals.
char32_t inPlainLetter(char32_t character)
{
    // Lower case comes first because inLatin() knows only small letters. "Iulius" and "lulius"
    // both end as "iuiius".
    const char32_t letter = inLatin(lowered(character));
    if (letter == U'l' || letter == U'1') return U'i';
    if (letter == U'0') return U'o';
    return letter == U'з' ? U'3' : letter;
}

/// Returns whether the character is drawn as a single upright stroke.
bool isStroke(char32_t character) { return std::u32string_view(U"Il1ІΙ").find(character) != std::u32string_view::npos; }

bool canBeMistaken(char32_t character, char32_t other)
{
    if (inPlainLetter(character) != inPlainLetter(other)) return false;
    if (inLatin(lowered(character)) == inLatin(lowered(other))) return true;
    // I, i, l and 1 have the same plain letter, but an i with its dot looks different from l and 1.
    return inPlainLetter(character) != U'i' || (isStroke(character) && isStroke(other));
}

/// Returns the name without blanks and punctuation. Emoji stay, since names can differ by them alone.
std::u32string lettersOf(std::string_view name)
{
    std::u32string letters = decoded(name);
    std::erase_if(letters, [](char32_t character) {
        return character == U'_' || (!isWordCharacter(character) && character < Characters::kFirstPictograph);
    });
    return letters;
}

// The list is read at the first call and kept until the program ends, so later changes to it have
// no effect. Without the resource the list is empty and nothing is hidden.
const Censor& staticCensor()
{
    static const Censor kCensor([] {
        std::vector<std::string> words;
        const std::string text = Resources::ofProgram().text("texts/word-filter").value_or("");
        for (const std::string_view line : split(text, '\n'))
            if (!line.empty() && line[0] != '#') words.emplace_back(line);
        return words;
    }());
    return kCensor;
}

}

// The first script found binds the rest of the name; characters for which scriptOf() gives 0 go
// with any script.
bool isUnambiguous(std::string_view name)
{
    const std::u32string characters = decoded(name);
    int script = 0;
    char32_t previous = U' ';  // rejects a space at the beginning
    for (const char32_t character : characters) {
        const int scriptOfCharacter = Characters::scriptOf(character);
        if (Characters::isInvisible(character) || Characters::isCombining(character) ||
            (character == U' ' && previous == U' '))
            return false;
        if (script && scriptOfCharacter && scriptOfCharacter != script) return false;
        if (scriptOfCharacter) script = scriptOfCharacter;
        previous = character;
    }
    // Refuses a space at the end, and also an empty name, for which `previous` still holds its
    // initial space.
    return previous != U' ';
}

bool isGoodName(std::string_view name)
{
    constexpr size_t kMaxBytesPerCharacter = 4;
    // A cheap limit before decoding: 25 characters of 4 bytes make 100 bytes. The limits below
    // count characters, so "Zoë1" has 4 although it takes 5 bytes.
    if (name.size() > GameSettings::MAX_USERNAME_LENGTH * kMaxBytesPerCharacter) return false;
    const std::u32string characters = decoded(name);
    if (characters.size() < GameSettings::MIN_USERNAMEEMAILPASSWORD_LENGTH ||
        characters.size() > GameSettings::MAX_USERNAME_LENGTH || !isUnambiguous(name))
        return false;
    return std::ranges::all_of(characters, [](char32_t character) {
        return isWordCharacter(character) || character == U' ' || character == U'-' || character == U'.';
    });
}

bool isGoodAddress(std::string_view email)
{
    const size_t atSign = email.find('@');
    const size_t dot = email.rfind('.');
    if (email.size() > GameSettings::MAX_EMAIL_LENGTH || atSign == email.npos || dot == email.npos) return false;
    // Demands a single @ with something before it, and a last dot with something on both sides of
    // it. With the @ at index 1, the dot can stand at 3 but not at 2.
    if (atSign < 1 || email.rfind('@') != atSign || dot < atSign + 2 || dot + 1 == email.size()) return false;
    return std::ranges::none_of(decoded(email), [](char32_t character) {
        constexpr char32_t kDelete = 0x7F;
        // "+" would give one mailbox several addresses: anna+1@example.org, anna+2@example.org
        return character <= U' ' || character == U'+' || character == kDelete || Characters::isInvisible(character);
    });
}

Censor::Censor(const std::vector<std::string>& words)
{
    for (std::string_view word : words) {
        Pattern pattern;
        pattern.matchesInsideWords = word.starts_with('*');
        if (pattern.matchesInsideWords) word.remove_prefix(1);
        pattern.matchesLongerWords = word.ends_with('*');
        if (pattern.matchesLongerWords) word.remove_suffix(1);
        pattern.letters = decoded(word);
        std::ranges::transform(pattern.letters, pattern.letters.begin(), lowered);
        // An entry of a lone "*" has no letters left and is dropped. As a pattern of length 0 it
        // would make CensorText() repeat the same position forever.
        if (!pattern.letters.empty()) m_patterns.push_back(std::move(pattern));
    }
}

// Searches a lower-case copy with the same indexes as the original characters, so that a hit can
// be overwritten in both. Patterns run in the order of the list, and later ones see the asterisks
// of earlier ones.
std::string Censor::CensorText(std::string_view text) const
{
    std::u32string characters = decoded(text);
    std::u32string small = characters;
    std::ranges::transform(small, small.begin(), lowered);

    for (const Pattern& pattern : m_patterns) {
        for (size_t start = 0; start + pattern.letters.size() <= small.size(); ++start) {
            if (!pattern.matchesInsideWords && !isBoundary(small, start)) continue;
            const bool matches =
                std::equal(pattern.letters.begin(), pattern.letters.end(), small.begin() + ptrdiff_t(start),
                           [](char32_t wanted, char32_t found) { return wanted == U'?' || wanted == found; });
            if (!matches) continue;
            // With "cat*", the end in "cats!" moves from 3 to 4 and the text becomes "****!". With
            // "cat" it stays at 3, inside a word, and the next test rejects the hit.
            size_t end = start + pattern.letters.size();
            while (pattern.matchesLongerWords && end < small.size() && !isBoundary(small, end)) ++end;
            if (!isBoundary(small, end)) continue;
            std::ranges::fill(std::span(characters).subspan(start, end - start), U'*');
            std::ranges::fill(std::span(small).subspan(start, end - start), U'*');
            // The loop adds 1, so the search goes on right behind the hit.
            start = end - 1;
        }
    }

    std::string censored;
    censored.reserve(text.size());
    for (const char32_t character : characters) append(censored, character);
    return censored;
}

std::string inSmallLetters(std::string_view text)
{
    std::string small;
    small.reserve(text.size());
    for (const char32_t character : decoded(text)) append(small, lowered(character));
    return small;
}

// Comparing bytes is enough, since no UTF-8 character begins in the middle of another. An empty
// part is found in any text.
bool containsText(std::string_view text, std::string_view part)
{
    return inSmallLetters(text).find(inSmallLetters(part)) != part.npos;
}

// Censors with this single entry and takes a change for a hit, so "*" and "?" keep their special
// meaning in `word`. This relies on decoded() and append() restoring untouched text byte for byte.
bool containsWord(std::string_view text, const std::string& word)
{
    return Censor(std::vector{word}).CensorText(text) != text;
}

std::string inPlainLetters(std::string_view name)
{
    std::string plain;
    for (const char32_t character : lettersOf(name)) append(plain, inPlainLetter(character));
    // Names made of punctuation alone would otherwise share one empty form.
    return plain.empty() ? inSmallLetters(name) : plain;
}

// Compares letter by letter, so a different number of letters is enough to tell names apart.
// "Iulius" and "l.ulius" are alike, as the dot is removed first. If a name has nothing left, only
// differences in case are ignored.
bool areAlike(std::string_view name, std::string_view other)
{
    const std::u32string letters = lettersOf(name);
    const std::u32string otherLetters = lettersOf(other);
    if (letters.empty() || otherLetters.empty()) return inSmallLetters(name) == inSmallLetters(other);
    return std::ranges::equal(letters, otherLetters, canBeMistaken);
}

// An empty text is blank too.
bool isBlank(std::string_view text)
{
    return std::ranges::all_of(
        decoded(text), [](char32_t character) { return character == U' ' || Characters::isInvisible(character); });
}

// "a" and U+1F600 make 1 + 2 = 3 units. A broken byte counts as 1, although its stored number lies
// above the limit for two.
int countUtf16Units(std::string_view text)
{
    constexpr char32_t kFirstOfTwoUnits = 0x10000;
    int units = 0;
    for (const char32_t character : decoded(text))
        units += character < kFirstOfTwoUnits || character >= kBrokenByte ? 1 : 2;
    return units;
}

std::string CensorString(std::string_view text) { return staticCensor().CensorText(text); }

bool ProfanityDetectedInString(std::string_view text) { return CensorString(text) != text; }
