#pragma once

#include "battle/Battle.h"

namespace battle {

/// Armies come from outside, so everything that could make the simulation exceed its tables is rejected here.
/// Returns the reason why a setup is invalid, or an empty string. Levels of troops and buildings above 50 are valid and
/// count as 50.
std::string findFault(const BattleSetup& setup);

}
