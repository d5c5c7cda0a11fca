#pragma once

#include "model/layer/IPoint.h"

#include <vector>

/// Random numbers, taken in turn from a table that is the same in every program, so that the same order of draws gives
/// the same results. Unused part of the agreed interface.
class PelluxRandom {
public:
    static constexpr int randomBufferSize = 50'000;

    PelluxRandom();

    /// Returns 0 … max - 1. A max below 1 draws nothing and returns 0.
    int getRandomNumber(int max);
    /// Returns the result of the next draw without drawing.
    int predictRandomNumber(int max) const { return max < 1 ? 0 : m_numbers[m_next] % max; }

    const std::vector<int32_t>& numbers() const { return m_numbers; }

    /// Returns a tile at a random distance in x and in y.
    IPoint getRandomOfset(IPoint from, int minRange, int maxRange);

private:
    std::vector<int32_t> m_numbers;
    size_t m_next = 0;
};
