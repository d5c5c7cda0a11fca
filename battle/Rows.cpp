#include "battle/Rows.h"

#include "battle/Cell.h"
#include "model/rules/TacticalPowers.h"

#include <algorithm>

namespace battle {

void placeAll(SBattles& battle, int cohorts, double points, bool isCaptainInFront)
{
    constexpr int kLongestRow = 9;
    constexpr int kSpacing = 6;
    constexpr int kRowDistance = 4;
    constexpr int kFirstRow = 52;
    constexpr int kMiddleColumn = 32;
    constexpr int kRowBehindCohorts = 60;
    const int width = std::min(cohorts + 1, kLongestRow);
    double spent = 0;
    for (int cohort = kCaptain; cohort < cohorts; ++cohort) {
        TacticalSetup placement{.powerType = eTacticalPowers(toInt(eTacticalPowers::place_cohort_1) + cohort)};
        spent += getTacticalPowerCost(placement.powerType);
        if (spent > points + battle.bonusTacticalPoints()) return;  // placements earn points, too
        const int position = cohort - kCaptain;                     // the captain has position 0
        const int column = kMiddleColumn + kSpacing * (position % width) - kSpacing * (width - 1) / 2;
        int row = kFirstRow + kRowDistance * (position / width);
        if (cohort == kCaptain && !isCaptainInFront) row = kRowBehindCohorts;
        placement.x = column * kInputUnits;
        placement.y = row * kInputUnits;
        battle.addClientSideEvent(placement);
    }
}

}
