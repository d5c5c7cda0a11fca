#pragma once

#include "battle/Battle.h"

namespace battle {

/// Places a whole legion in rows of nine, its captain at the left or behind, as far as the tactical points reach.
void placeAll(SBattles& battle, int cohorts, double points, bool isCaptainInFront);

}
