#pragma once

#include "base/Record.h"
#include "model/rules/ResearchEnums.h"

#include <string>
#include <vector>

// clang-format off

/// One thing that a research changes: "timer", "4.5", "4.2"
RECORD(ResearchEffect, Record,
    (std::string, sprite),  // of what is counted; none when the research's name tells
    (std::string, now),     // empty before the first level
    (std::string, next))    // empty when the levels that are done are shown

// clang-format on

/// What one level more brings beyond `level`, or what the levels up to it have brought. Empty where the research's
/// description says it all.
std::vector<ResearchEffect> nextEffects(Researches research, int level);
std::vector<ResearchEffect> presentEffects(Researches research, int level);
