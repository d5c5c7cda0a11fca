#include "battle/Rows.h"

#include "model/rules/TacticalPowers.h"

#include <algorithm>

namespace battle {

void placeAll(SBattles& battle, int cohorts, double points, bool isCaptainInFront)
{
    constexpr int longestRow = 9, spacing = 6, firstRow = 52, middle = 32, behind = 60;
    const int width = std::min(cohorts + 1, longestRow);
    double spent = 0;
    for (int cohort = -1; cohort < cohorts; ++cohort) {
        TacticalSetup place{.powerType = eTacticalPowers(toInt(eTacticalPowers::place_cohort_1) + cohort)};
        spent += getTacticalPowerCost(place.powerType);
        if (spent > points + battle.bonusTacticalPoints()) return;  // placements earn some, too
        const int number = cohort + 1;
        place.x = (middle + spacing * (number % width) - spacing * (width - 1) / 2) * 1000;
        place.y = (cohort < 0 && !isCaptainInFront ? behind : firstRow + 4 * (number / width)) * 1000;
        battle.addClientSideEvent(place);
    }
}

}
