#pragma once

#include "base/DateTime.h"

#include <cstdint>

struct Places;

/// Returns the cargoes in a town or village. Some hours after goods have been collected, the place is full again.
int countCargoes(const Places& places, int64_t shardID, DateTime now);
/// Returns the cargoes without those that are reserved for collectors on their way.
int countAvailableCargoes(const Places& places, int64_t shardID, DateTime now);
