#pragma once

#include "model/rules/ResearchEnums.h"

#include <vector>

/// What a research does now, will do at its next level, and can do at its last one. Most have one value, some two;
/// pillaging lists commodities by number.
struct ResearchValues {
    std::vector<double> now;
    std::vector<double> next;
    std::vector<double> max;
    ResearchModes mode = ResearchModes::normal;
};
ResearchValues researchNowNextMax(Researches research, int researchLevel);
