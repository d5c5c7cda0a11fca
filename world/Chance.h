#pragma once

#include "base/Record.h"

#include <random>

/// All chance of a world. It is stored with it, and a refused deed gives back what it has drawn: so a test can repeat
/// what has happened. What must not be guessed comes from Secrets.
RECORD(Chance, Record, (int64_t, drawn))

/// For one deed: its numbers follow from how often chance was asked before.
inline std::mt19937 draw(Chance& chance) { return std::mt19937(uint32_t(++chance.drawn)); }
