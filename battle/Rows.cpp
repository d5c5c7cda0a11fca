/*
 * Arranges a legion in a grid that is centred on the middle column, and passes one placement after
 * the other to the battle, the captain first, until the next one is too expensive.
 */
#include "battle/Rows.h"

#include "battle/Cell.h"
#include "model/rules/TacticalPowers.h"

#include <algorithm>

namespace battle {

void placeAll(SBattles& battle, double tacticalPoints, bool isCaptainInFront)
{
    constexpr int kMaxInRow = 9;
    // In cells
    constexpr int kColumnDistance = 6;
    constexpr int kRowDistance = 4;
    constexpr int kFirstRow = 52;
    constexpr int kMiddleColumn = 32;
    constexpr int kRowBehindCohorts = 60;
    const int numCohorts = int(battle.record().formations.size());
    const int numInRow = std::min(numCohorts + 1, kMaxInRow);
    double spent = 0;
    for (int cohort = kCaptain; cohort < numCohorts; ++cohort) {
        TacticalSetup placement{.powerType = placementOf(cohort)};
        spent += getTacticalPowerCost(placement.powerType);
        if (spent > tacticalPoints + battle.bonusTacticalPoints()) return;  // placements earn points, too
        const int position = cohort - kCaptain;                             // the captain has position 0
        // With four in a row the columns are 23, 29, 35 and 41; a full row of nine reaches from 8
        // to 56.
        const int column =
            kMiddleColumn + kColumnDistance * (position % numInRow) - kColumnDistance * (numInRow - 1) / 2;
        int row = kFirstRow + kRowDistance * (position / numInRow);
        // His place at the left end of the first row then stays empty.
        if (cohort == kCaptain && !isCaptainInFront) row = kRowBehindCohorts;
        placement.x = column * kInputUnits;
        placement.y = row * kInputUnits;
        battle.addClientSideEvent(placement);
    }
}

}
