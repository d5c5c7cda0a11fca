#pragma once

/// Properties of single Unicode characters, for names and texts that players write.
namespace Characters {

/// Returns the small letter for a Latin, Greek, Cyrillic or Armenian capital, and other characters unchanged: no other
/// script has capitals in everyday use.
char32_t lowered(char32_t letter);

/// Returns true for all kinds of spaces except the common one, and for characters that show nothing or change the
/// direction of a text.
bool isInvisible(char32_t character);

/// Returns true for accents and other marks that are drawn over the character before them.
bool isCombining(char32_t character);

constexpr char32_t kFirstPictograph = 0x1F000;  // emoji; rare Chinese characters follow them
/// Returns true for characters that belong to words: letters of all scripts, digits and "_".
bool isWordCharacter(char32_t character);

/// Returns a number for the script of a letter; 0 for characters that all scripts use, such as digits.
int scriptOf(char32_t character);

}
