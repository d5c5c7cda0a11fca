#pragma once

#include <cstdint>

/// Returns a number that looks random, but is always the same for a point.
inline uint32_t hashOfPoint(int x, int y)
{
    // Multiplying by large primes spreads neighbouring points over the whole range.
    uint32_t hash = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u;
    hash = (hash ^ (hash >> 13)) * 1274126177u;
    return hash ^ (hash >> 16);
}
