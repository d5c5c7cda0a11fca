#pragma once

#include <array>
#include <cstdint>

/// Knuth's subtractive generator, as the servers' class library seeds it. The same seed gives the same numbers
/// everywhere.
class SubtractiveRandom {
public:
    explicit SubtractiveRandom(int32_t seed);

    /// low … high - 1.
    int32_t next(int32_t low, int32_t high);

private:
    std::array<int32_t, 56> m_numbers{};  // the first is never used
    int m_first = 0;
    int m_second = 21;
};
