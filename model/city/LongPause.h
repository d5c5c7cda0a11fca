#pragma once

#include "model/shard/Shard.h"

/// Passes over cycles without simulating them, at the beginning of a long pause of the server. Only fills the stores
/// with room for the income of days: the forums' taxes and a town's colony.
void skipCycles(Shard& shard, int64_t cycles, int currentEpoch);
