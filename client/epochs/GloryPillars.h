#pragma once

#include "model/records/Alliances.h"
#include "model/rules/SenateEnums.h"

#include <vector>

/// A house in the race for glory, as a pillar: who has most stands in the middle, the next ones left and right of him.
struct GloryPillar {
    SenateGods god = SenateGods::none;
    int32_t glory = 0;
    int32_t increase = 0;  // since yesterday
    float multiplier = 1;  // of all glory that comes in
    int32_t roundsWon = 0;
    int flame = 1;    // how large it burns, 1 to 4
    double rise = 0;  // how high it stands beside the leader's
};
std::vector<GloryPillar> gloryPillars(const std::vector<House>& houses);

/// The scale of the pillars. Its marks stand at equal distances: the leader's glory, and below it the powers of ten, so
/// that a small house is still seen beside a large one.
std::vector<int32_t> gloryBrackets(int32_t mostGlory);
/// In distances between marks.
double heightOnScale(const std::vector<int32_t>& brackets, int32_t glory);
