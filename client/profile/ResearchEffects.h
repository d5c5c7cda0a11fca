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

/// Returns the effects of the next level after `level`, or those of all levels up to it. Empty if the research's
/// description is enough.
std::vector<ResearchEffect> nextEffects(Researches research, int level);
std::vector<ResearchEffect> presentEffects(Researches research, int level);
