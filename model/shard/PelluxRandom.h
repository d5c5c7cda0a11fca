#pragma once

#include "model/layer/IPoint.h"

#include <vector>

/// Chance for the rules of a world: numbers drawn in turn from a table that is the same in every program, so that
/// whoever draws in the same order gets the same.
class PelluxRandom {
public:
    static constexpr int randomBufferSize = 50'000;

    PelluxRandom();

    /// 0 … max - 1; for a max below 1 nothing is drawn.
    int getRandomNumber(int max);
    /// What the next draw will give.
    int predictRandomNumber(int max) const { return max < 1 ? 0 : m_numbers[m_next] % max; }

    const std::vector<int32_t>& numbers() const { return m_numbers; }

    // The game doesn't use this yet.

    /// A tile so many steps away in both directions, to whichever side.
    IPoint getRandomOfset(IPoint from, int minRange, int maxRange);

private:
    std::vector<int32_t> m_numbers;
    size_t m_next = 0;
};
