#pragma once

#include "base/DateTime.h"

#include <cstdint>

struct Places;

/// What a town or village has for collectors. Some hours after somebody has fetched from it, it is full again.
int cargoesAt(const Places& places, int64_t shardID, DateTime now);
