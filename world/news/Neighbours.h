#pragma once

#include "model/records/Messages.h"

class World;
struct Citizen;

/// Whoever else lives in a city reads what somebody has done for all of it.
void tellNeighbours(World& world, int64_t cityShardID, const Citizen& actor, Report report);
