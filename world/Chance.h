#pragma once

#include "base/Record.h"

#include <random>

/// The random state of a world: the seed of its last generator. It is stored with the world, and a refused deed
/// restores it, so tests can repeat what happened. Anything that must not be guessed uses Secrets instead.
RECORD(Chance, Record, (int64_t, drawn))

/// Returns a generator for one deed. Its seed is one more than the previous generator's.
inline std::mt19937 nextGenerator(Chance& chance) { return std::mt19937(uint32_t(++chance.drawn)); }
