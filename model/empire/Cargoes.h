#pragma once

#include "base/DateTime.h"

#include <cstdint>

struct Places;

/// The cargoes in a town or village. Some hours after goods have been collected it is full again.
int countCargoes(const Places& places, int64_t shardID, DateTime now);
/// The cargoes still available: those reserved for parties on their way are left out.
int countAvailableCargoes(const Places& places, int64_t shardID, DateTime now);
