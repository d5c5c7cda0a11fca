#pragma once

#include "model/shard/Shard.h"

/// Passes over cycles without simulating them, at the beginning of a long pause of the server. It only adds the taxes
/// in forums and the goods in a town's colony: other buildings have no room for the income of several days.
void skipCycles(Shard& shard, int64_t cycles, int currentEpoch);
