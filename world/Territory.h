#pragma once

#include <cstdint>
#include <vector>

class World;

/// Villages and settlements beside what a city has that belong to nobody. Those near no other city come first.
std::vector<int64_t> listFreePlaces(const World& world, int64_t cityShardID);
/// A new city has two of them.
void takeNeighbourhood(World& world, int64_t cityShardID);
