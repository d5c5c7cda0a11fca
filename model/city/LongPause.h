#pragma once

#include "model/shard/Shard.h"

/// Makes up for the earlier cycles of a long pause of the server without simulating them; the last ones are simulated
/// afterwards. It only adds the taxes in forums and the goods in a town's colony: other buildings have no room for the
/// income of several days.
void skipCycles(Shard& shard, int64_t cycles, int currentEpoch);
