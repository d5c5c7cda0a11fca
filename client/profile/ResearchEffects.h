#pragma once

#include "base/Record.h"
#include "model/rules/ResearchEnums.h"

#include <string>
#include <vector>

// clang-format off

/// A value that a research changes, for example "timer", "4.5", "4.2".
RECORD(ResearchEffect, Record,
    (std::string, sprite),  // icon of the value; empty if the research's name says enough
    (std::string, now),     // empty before the first level
    (std::string, next))    // empty for completed levels

// clang-format on

// Both functions return nothing if the research's description is enough.

/// Returns the values that the level after `level` will change.
std::vector<ResearchEffect> nextEffects(Researches research, int level);
/// Returns the values that the research has reached at `level`.
std::vector<ResearchEffect> presentEffects(Researches research, int level);
