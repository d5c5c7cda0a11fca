#pragma once

#include "model/records/Messages.h"

class Building;
class Shard;
class World;
struct Citizen;

/// Whoever else lives in a city reads what somebody has done for all of it.
void tellNeighbours(World& world, int64_t cityShardID, const Citizen& actor, Report report);
/// Whoever else has donated to a building of a city or town reads that it has just been upgraded with that.
void tellDonors(World& world, const Shard& place, const Citizen& actor, const Building& building);
