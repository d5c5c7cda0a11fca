#pragma once

#include "battle/Battle.h"

namespace battle {

/// Armies come from outside: whatever the simulation would read past its tables is refused here, with the reason.
/// Empty if all is well. Levels above 50 are no fault, they count as 50.
std::string whyInvalid(const BattleSetup& setup);

}
