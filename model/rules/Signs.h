#pragma once

/// Single Unicode signs, as names and texts of players need them.
namespace Signs {

/// Letters of the Latin, Greek, Cyrillic and Armenian scripts; others have no capitals in daily use.
char32_t lowered(char32_t sign);

/// Blanks of all kinds but the common one, and whatever shows nothing or turns the direction of a text.
bool isInvisible(char32_t sign);

/// A part of a word: letters of all scripts, digits and "_".
bool isWordCharacter(char32_t sign);

/// The same number for letters that are written together; 0 for what stands beside all of them.
int scriptOf(char32_t sign);

}
