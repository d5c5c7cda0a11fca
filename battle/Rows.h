#pragma once

#include "battle/Battle.h"

namespace battle {

/// Places a whole legion in rows of up to nine, as far as its tactical points allow. The captain stands at the left
/// end of the first row, or behind all cohorts.
void placeAll(SBattles& battle, double tacticalPoints, bool isCaptainInFront);

}
