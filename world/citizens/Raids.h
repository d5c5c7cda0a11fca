#pragma once

#include <cstdint>

class World;

/// Postpones the end of the peace that players have after a move or a raid.
void delayRaids(World& world, int64_t seconds);
