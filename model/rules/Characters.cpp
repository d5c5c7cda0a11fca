/*
 * Classifies single code points and turns capitals into small letters by comparing with
 * hand-written ranges, without a locale or any state. scriptOf() builds on isWordCharacter() and
 * gives 0 to whatever that function rejects, so a change to the word rules also changes the
 * scripts. None of the functions looks at neighbouring characters; that is left to the caller.
 */
#include "model/rules/Characters.h"

#include "base/Find.h"

#include <algorithm>

namespace Characters {
namespace {

// Both ends belong to the range. `script` stays 0 in the tables that only need membership.
struct Range {
    char32_t first;
    char32_t last;
    int script = 0;

    bool includes(char32_t character) const { return character >= first && character <= last; }
};

// The first range ends at 0x1F, so the common space, 0x20, isn't included. The last range fills
// the 32 bits, so that values beyond the end of Unicode, 0x10FFFF, count as invisible, too.
constexpr Range kInvisible[] = {
    {0x00, 0x1F},     {0x7F, 0xA0},     {0xAD, 0xAD},     {0x34F, 0x34F},     {0x61C, 0x61C},     {0x115F, 0x1160},
    {0x1680, 0x1680}, {0x17B4, 0x17B5}, {0x180B, 0x180F}, {0x2000, 0x200F},   {0x2028, 0x202F},   {0x205F, 0x206F},
    {0x2800, 0x2800}, {0x3000, 0x3000}, {0x3164, 0x3164}, {0xD800, 0xF8FF},   {0xFE00, 0xFE0F},   {0xFEFF, 0xFEFF},
    {0xFFA0, 0xFFA0}, {0xFFF0, 0xFFFB}, {0xFFFE, 0xFFFF}, {0x1BCA0, 0x1BCA3}, {0x1D173, 0x1D17A}, {0xE0000, 0xFFFFFFFF},
};

constexpr Range kCombining[] = {
    {0x300, 0x36F}, {0x1AB0, 0x1AFF}, {0x1DC0, 0x1DFF}, {0x20D0, 0x20FF}, {0xFE20, 0xFE2F},
};

// Starts at 1 because 0 means that a character has no script of its own. Chinese, Japanese and
// Korean share one number, so a text may mix them without a change of script.
enum Script {
    Latin = 1,
    Greek,
    Cyrillic,
    Armenian,
    Arabic,
    Ethiopic,
    Georgian,
    Myanmar,
    Tibetan,
    Inuit,
    Mongolian,
    Asian
};

/// The scripts that have several ranges, or share a block of 128 characters with another script. scriptOf() tells all
/// others apart by their blocks.
constexpr Range kScripts[] = {
    {'A', 'Z', Latin},          {'a', 'z', Latin},          {0xAA, 0x2AF, Latin},       {0x370, 0x3FF, Greek},
    {0x400, 0x52F, Cyrillic},   {0x531, 0x58F, Armenian},   {0x600, 0x6FF, Arabic},     {0x750, 0x77F, Arabic},
    {0x8A0, 0x8FF, Arabic},     {0xF00, 0xFFF, Tibetan},    {0x1000, 0x109F, Myanmar},  {0x10A0, 0x10FF, Georgian},
    {0x1100, 0x11FF, Asian},    {0x1200, 0x139F, Ethiopic}, {0x1400, 0x167F, Inuit},    {0x1800, 0x18AF, Mongolian},
    {0x1C80, 0x1C8F, Cyrillic}, {0x1C90, 0x1CBF, Georgian}, {0x1D00, 0x1EFF, Latin},    {0x1F00, 0x1FFF, Greek},
    {0x2C60, 0x2C7F, Latin},    {0x2D00, 0x2D2F, Georgian}, {0x2DE0, 0x2DFF, Cyrillic}, {0x2E80, 0x9FFF, Asian},
    {0xA640, 0xA69F, Cyrillic}, {0xA720, 0xA7FF, Latin},    {0xA960, 0xA97F, Asian},    {0xAB30, 0xAB6F, Latin},
    {0xAC00, 0xD7FF, Asian},    {0xF900, 0xFAFF, Asian},    {0xFB50, 0xFEFC, Arabic},   {0xFF21, 0xFF5A, Latin},
    {0xFF66, 0xFFDC, Asian},    {0x20000, 0x3FFFF, Asian},
};

}

char32_t lowered(char32_t letter)
{
    // In some blocks small letters follow at a fixed distance from the capitals, in others each directly follows its
    // capital.
    const auto isIn = [letter](char32_t first, char32_t last) { return letter >= first && letter <= last; };
    if (isIn(U'A', U'Z') || (isIn(U'À', U'Þ') && letter != U'×') || isIn(U'Α', U'Ϋ') || isIn(U'А', U'Я'))
        return letter + 32;
    // Has to precede the rule for even codes: its `letter <= 0x137` has no lower bound and would
    // turn "0" (0x30) into "1" (0x31).
    if (letter < 0x100) return letter;
    if (isIn(U'Ѐ', U'Џ')) return letter + 80;
    if (isIn(U'Ա', U'Ֆ')) return letter + 48;
    const bool capitalsHaveOddCodes = isIn(U'Ĺ', U'ň') || isIn(U'Ź', U'ž') || isIn(U'Ӂ', U'ӎ');
    // Only odd codes move: Ĺ (0x139) becomes ĺ (0x13A), which stays as it is.
    if (capitalsHaveOddCodes) return letter + (letter & 1);
    if (letter == U'Ÿ') return U'ÿ';
    // The rule for even codes would turn 0x130 into 0x131, the i without a dot, so this case comes
    // first.
    if (letter == U'İ') return U'i';
    if (letter == U'ς') return U'σ';  // sigma at the end of a word
    if (letter == U'Ά') return U'ά';
    if (isIn(U'Έ', U'Ί')) return letter + 37;
    if (letter == U'Ό') return U'ό';
    if (isIn(U'Ύ', U'Ώ')) return letter + 63;
    const bool capitalsHaveEvenCodes = letter <= 0x137 || isIn(0x14A, 0x177) || isIn(0x200, 0x21F) ||
                                       isIn(0x460, 0x481) || isIn(0x48A, 0x4BF) || isIn(0x4D0, 0x52F) ||
                                       isIn(0x1E00, 0x1E95) || isIn(0x1EA0, 0x1EFF);
    return capitalsHaveEvenCodes ? letter | 1 : letter;
}

bool isInvisible(char32_t character)
{
    return std::ranges::any_of(kInvisible, [character](const Range& range) { return range.includes(character); });
}

bool isCombining(char32_t character)
{
    return std::ranges::any_of(kCombining, [character](const Range& range) { return range.includes(character); });
}

bool isWordCharacter(char32_t character)
{
    const auto isIn = [character](char32_t first, char32_t last) { return character >= first && character <= last; };
    if (character < 0x80) return isIn(U'0', U'9') || isIn(U'a', U'z') || isIn(U'A', U'Z') || character == U'_';
    if (character < 0xC0) return character == U'ª' || character == U'µ' || character == U'º';
    const bool isPunctuation = isIn(0x2000, 0x2BFF) || isIn(0x3000, 0x303F);
    const bool isRareChinese = isIn(0x20000, 0x3FFFF);
    // From 0xC0 on, whatever isn't excluded here counts, even accents such as 0x301. Callers who
    // want to tell those apart need isCombining().
    return !isPunctuation && character != U'×' && character != U'÷' && (character < kFirstPictograph || isRareChinese);
}

int scriptOf(char32_t character)
{
    const auto* range =
        findWhere(kScripts, [character](const Range& scriptRange) { return scriptRange.includes(character); });
    // Ranges also contain characters that aren't letters, such as × in the Latin one. Those get 0.
    if (range) return isWordCharacter(character) ? range->script : 0;
    // Each of the other blocks of 128 characters counts as a script of its own.
    constexpr int kFirstOfOthers = 100;
    // ASCII digits and "_" pass as word characters but are in no range, hence the test for 0x80.
    // The Hebrew alef, 0x5D0, gets 100 + 11 = 111; starting at 100 avoids the numbers of the
    // enumeration.
    return character < 0x80 || !isWordCharacter(character) ? 0 : kFirstOfOthers + int(character >> 7);
}

}
