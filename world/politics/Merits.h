#pragma once

#include "base/DateTime.h"

#include <cstdint>
#include <map>

class Shard;
class World;
struct Citizen;

// What residents have done for their city within the last two weeks. Simulated neighbours elect the leader by it.

/// Records that the citizen has won a place on the empire map, or glory, for one of the own cities.
void recordService(const World& world, Citizen& citizen, int64_t cityShardID);

/// Returns the value in coins of what residents have given for public buildings within a time, by forum slot.
std::map<int, double> donationsWithin(const Shard& city, DateTime::Duration time);

/// Returns the merits of all residents by user ID: their parts of all donations to public buildings, from 0 to 1, and a
/// tenth more for each service.
std::map<int64_t, double> meritsOfResidents(World& world, const Shard& city);
