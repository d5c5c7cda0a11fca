#include "model/shard/PelluxRandom.h"

#include <array>
#include <cstdlib>

namespace {

// The generator's constants are Knuth's.
constexpr int32_t kLargest = 2'147'483'647;
constexpr int32_t kStart = 161'803'398;
constexpr int kLength = 55;  // of the generator's state
constexpr int kLag = 21;
constexpr int kMixingRounds = 4;
constexpr int kMixingLag = 30;

int32_t difference(int32_t a, int32_t b)
{
    const int32_t result = a - b;
    return result < 0 ? result + kLargest : result;
}

/// Knuth's subtractive generator. A seed gives the same numbers on every platform.
class SubtractiveRandom {
public:
    explicit SubtractiveRandom(int32_t seed);

    /// Returns a number from `low` to `high` - 1.
    int32_t next(int32_t low, int32_t high);

private:
    std::array<int32_t, kLength + 1> m_numbers{};  // the first is never used
    // Positions of the two numbers that the next one is calculated from
    int m_first = 0;
    int m_second = kLag;
};

SubtractiveRandom::SubtractiveRandom(int32_t seed)
{
    int32_t number = kStart - (seed == INT32_MIN ? kLargest : std::abs(seed));
    m_numbers[kLength] = number;
    int32_t next = 1;
    for (int i = 1; i < kLength; ++i) {
        const int index = kLag * i % kLength;
        m_numbers[index] = next;
        next = difference(number, next);
        number = m_numbers[index];
    }
    for (int round = 0; round < kMixingRounds; ++round)
        for (int i = 1; i <= kLength; ++i)
            m_numbers[i] = difference(m_numbers[i], m_numbers[1 + (i + kMixingLag) % kLength]);
}

int32_t SubtractiveRandom::next(int32_t low, int32_t high)
{
    m_first = m_first % kLength + 1;
    m_second = m_second % kLength + 1;
    int32_t number = m_numbers[m_first] - m_numbers[m_second];
    if (number == kLargest) --number;  // keeps the result below `high`
    if (number < 0) number += kLargest;
    m_numbers[m_first] = number;
    return int32_t(low + int64_t(number * (1.0 / kLargest) * (int64_t{high} - low)));
}

}

PelluxRandom::PelluxRandom()
{
    constexpr int32_t kSeed = 1066;
    constexpr int32_t kEnd = 2'130'706'432;  // all numbers are smaller
    SubtractiveRandom random(kSeed);
    m_numbers.reserve(randomBufferSize);
    for (int i = 0; i < randomBufferSize; ++i) m_numbers.push_back(random.next(0, kEnd));
}

int PelluxRandom::getRandomNumber(int max)
{
    if (max < 1) return 0;
    const int number = predictRandomNumber(max);
    m_next = (m_next + 1) % m_numbers.size();
    return number;
}

// Unused part of the agreed interface:

IPoint PelluxRandom::getRandomOfset(IPoint from, int minRange, int maxRange)
{
    for (int32_t* coordinate : {&from.x, &from.y}) {
        const int sign = getRandomNumber(2) == 0 ? -1 : 1;  // has to be drawn first
        *coordinate += int16_t(sign * (minRange + getRandomNumber(maxRange - minRange + 1)));
    }
    return from;
}
