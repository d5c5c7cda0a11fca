/*
 * Classifies single Unicode signs by fixed ranges and lowers capitals by arithmetic, with no state
 * and no dependence on a locale. The invisible and combining signs are found by a search through
 * their lists. For scripts, the list of ranges is asked first and the number of the block decides
 * for the rest, while isWordCharacter() filters out signs that belong to no script.
 */
#include "model/rules/Signs.h"

#include <algorithm>
#include <iterator>

namespace Signs {

namespace {

// Both ends belong to the range. The script stays 0 in the lists that only ask whether a sign is
// included.
struct Range {
    char32_t first;
    char32_t last;
    int script = 0;

    bool includes(char32_t sign) const { return sign >= first && sign <= last; }
};

// The common blank, 0x20, lies just behind the first range and so stays visible. The last range is
// open to the top, which also covers numbers beyond the end of Unicode.
constexpr Range kInvisible[] = {
    {0x00, 0x1F},     {0x7F, 0xA0},     {0xAD, 0xAD},     {0x34F, 0x34F},     {0x61C, 0x61C},     {0x115F, 0x1160},
    {0x1680, 0x1680}, {0x17B4, 0x17B5}, {0x180B, 0x180F}, {0x2000, 0x200F},   {0x2028, 0x202F},   {0x205F, 0x206F},
    {0x2800, 0x2800}, {0x3000, 0x3000}, {0x3164, 0x3164}, {0xD800, 0xF8FF},   {0xFE00, 0xFE0F},   {0xFEFF, 0xFEFF},
    {0xFFA0, 0xFFA0}, {0xFFF0, 0xFFFB}, {0xFFFE, 0xFFFF}, {0x1BCA0, 0x1BCA3}, {0x1D173, 0x1D17A}, {0xE0000, 0xFFFFFFFF},
};

constexpr Range kCombining[] = {
    {0x300, 0x36F}, {0x1AB0, 0x1AFF}, {0x1DC0, 0x1DFF}, {0x20D0, 0x20FF}, {0xFE20, 0xFE2F},
};

// The numbers 1 to 12 stay clear of 0, which means no script, and of the numbers from 100 that
// scriptOf() gives to other blocks.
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

char32_t lowered(char32_t c)
{
    // In some blocks small letters follow at a fixed distance from the capitals, in others each directly follows its
    // capital.
    if ((c >= U'A' && c <= U'Z') || (c >= U'À' && c <= U'Þ' && c != U'×') || (c >= U'Α' && c <= U'Ϋ') ||
        (c >= U'А' && c <= U'Я'))
        return c + 32;
    // This must come before the test for even capitals: 'à' (0xE0) would pass it and turn into 'á'
    // (0xE1).
    if (c < 0x100) return c;
    if (c >= U'Ѐ' && c <= U'Џ') return c + 80;
    if (c >= U'Ա' && c <= U'Ֆ') return c + 48;
    const bool hasOddCapital = (c >= U'Ĺ' && c <= U'ň') || (c >= U'Ź' && c <= U'ž') || (c >= U'Ӂ' && c <= U'ӎ');
    // Adds 1 to odd numbers only: 0x139 becomes 0x13A, and the small letter 0x13A stays.
    if (hasOddCapital) return c + (c & 1);
    if (c == U'Ÿ') return U'ÿ';
    // Must come before the last test, which would turn this letter (0x130) into the dotless 0x131.
    if (c == U'İ') return U'i';
    if (c == U'ς') return U'σ';  // sigma at the end of a word
    if (c == U'Ά') return U'ά';
    if (c >= U'Έ' && c <= U'Ί') return c + 37;
    if (c == U'Ό') return U'ό';
    if (c == U'Ύ' || c == U'Ώ') return c + 63;
    const bool hasEvenCapital = (c <= 0x137) || (c >= 0x14A && c <= 0x177) || (c >= 0x200 && c <= 0x21F) ||
                                (c >= 0x460 && c <= 0x481) || (c >= 0x48A && c <= 0x4BF) ||
                                (c >= 0x4D0 && c <= 0x52F) || (c >= 0x1E00 && c <= 0x1E95) ||
                                (c >= 0x1EA0 && c <= 0x1EFF);
    // Setting the lowest bit changes 0x100 to 0x101 and leaves the small letter 0x101 as it is.
    return hasEvenCapital ? c | 1 : c;
}

bool isInvisible(char32_t sign)
{
    return std::ranges::any_of(kInvisible, [sign](const Range& range) { return range.includes(sign); });
}

bool isCombining(char32_t sign)
{
    return std::ranges::any_of(kCombining, [sign](const Range& range) { return range.includes(sign); });
}

bool isWordCharacter(char32_t c)
{
    if (c < 0x80) return (c >= U'0' && c <= U'9') || (c >= U'a' && c <= U'z') || (c >= U'A' && c <= U'Z') || c == U'_';
    if (c < 0xC0) return c == U'ª' || c == U'µ' || c == U'º';
    // From 0xC0 on the test works by exclusion: whatever is not listed here as a symbol counts as
    // part of a word, combining marks included.
    const bool isPunctuation = (c >= 0x2000 && c < 0x2C00) || (c >= 0x3000 && c < 0x3040);
    constexpr char32_t kFirstPictograph = 0x1F000;
    const bool isRareChinese = c >= 0x20000 && c < 0x40000;
    return !isPunctuation && c != U'×' && c != U'÷' && (c < kFirstPictograph || isRareChinese);
}

int scriptOf(char32_t sign)
{
    const auto range =
        std::ranges::find_if(kScripts, [sign](const Range& scriptRange) { return scriptRange.includes(sign); });
    // The ranges also contain signs that are no letters, such as '×' within the Latin one. Those
    // get 0.
    if (range != std::end(kScripts)) return isWordCharacter(sign) ? range->script : 0;
    // Each of the other blocks of 128 characters counts as a script of its own.
    constexpr int kFirstOfOthers = 100;
    // A letter at 0x905 is in block 18 and gets 118. Digits and "_" get 0, so they can stand
    // beside any script.
    return sign < 0x80 || !isWordCharacter(sign) ? 0 : kFirstOfOthers + int(sign >> 7);
}

}
