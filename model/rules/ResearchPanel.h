#pragma once

#include "model/rules/ResearchEnums.h"

#include <vector>

/// The present, next and highest values of a research. Most have one value, some two. For pillaging each value stands
/// for a commodity that can be taken.
struct ResearchValues {
    std::vector<double> now;
    std::vector<double> next;
    std::vector<double> max;
    ResearchModes mode = ResearchModes::normal;  // the format of the values
};
ResearchValues researchNowNextMax(Researches research, int researchLevel);
