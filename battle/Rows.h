#pragma once

#include "battle/Battle.h"

namespace battle {

/// Places a whole legion in rows of nine, as far as the tactical points allow. The captain stands at the left or
/// behind.
void placeAll(SBattles& battle, int cohorts, double points, bool isCaptainInFront);

}
