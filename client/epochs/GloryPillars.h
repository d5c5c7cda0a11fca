#pragma once

#include "model/records/Alliances.h"
#include "model/rules/SenateEnums.h"

#include <vector>

/// A house in the race for glory, shown as a pillar. The leader stands in the middle, the next ones alternately to its
/// sides.
struct GloryPillar {
    SenateGods god = SenateGods::none;
    int32_t glory = 0;
    int32_t increase = 0;  // glory received yesterday
    float multiplier = 1;  // applied to all glory that the house receives
    int32_t roundsWon = 0;
    int flame = 1;    // size of the flame, 1 to 4
    double rise = 0;  // height compared to the leader's, 0 to 1
};
std::vector<GloryPillar> gloryPillars(const std::vector<House>& houses);

/// Returns the marks of the pillars' scale, which are drawn at equal distances so that small houses remain visible: 0,
/// the three highest powers of ten below the leader's glory, the leader's glory, and twice that glory.
std::vector<int32_t> gloryMarks(int32_t mostGlory);
/// Returns a height in units of the distance between two marks.
double heightOnScale(const std::vector<int32_t>& marks, int32_t glory);
