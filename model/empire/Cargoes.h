#pragma once

#include "base/DateTime.h"

#include <cstdint>

struct Places;

/// What a town or village has in store. Some hours after somebody has fetched from it, it is full again.
int cargoesIn(const Places& places, int64_t shardID, DateTime now);
/// What is left there for others: a party on its way has been promised what it was sent for.
int cargoesAt(const Places& places, int64_t shardID, DateTime now);
