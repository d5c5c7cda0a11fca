#include "battle/Rows.h"

#include "model/rules/TacticalPowers.h"

#include <algorithm>

namespace battle {

void placeAll(SBattles& battle, int cohorts, double points, bool isCaptainInFront)
{
    constexpr int kLongestRow = 9;
    constexpr int kSpacing = 6;
    constexpr int kFirstRow = 52;
    constexpr int kMiddle = 32;
    constexpr int kBehind = 60;
    const int width = std::min(cohorts + 1, kLongestRow);
    double spent = 0;
    for (int cohort = -1; cohort < cohorts; ++cohort) {
        TacticalSetup place{.powerType = eTacticalPowers(toInt(eTacticalPowers::place_cohort_1) + cohort)};
        spent += getTacticalPowerCost(place.powerType);
        if (spent > points + battle.bonusTacticalPoints()) return;  // placements earn points, too
        const int number = cohort + 1;
        place.x = (kMiddle + kSpacing * (number % width) - kSpacing * (width - 1) / 2) * 1000;
        place.y = (cohort < 0 && !isCaptainInFront ? kBehind : kFirstRow + 4 * (number / width)) * 1000;
        battle.addClientSideEvent(place);
    }
}

}
