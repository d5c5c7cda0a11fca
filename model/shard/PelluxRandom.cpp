#include "model/shard/PelluxRandom.h"

#include <array>
#include <cstdlib>

namespace {

constexpr int32_t kLargest = 2'147'483'647;
constexpr int32_t kStart = 161'803'398;

int32_t difference(int32_t a, int32_t b)
{
    const int32_t result = a - b;
    return result < 0 ? result + kLargest : result;
}

/// Knuth's subtractive generator. A seed gives the same numbers on every platform.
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

SubtractiveRandom::SubtractiveRandom(int32_t seed)
{
    int32_t number = kStart - (seed == INT32_MIN ? kLargest : std::abs(seed));
    m_numbers[55] = number;
    int32_t next = 1;
    for (int i = 1; i < 55; ++i) {
        const int place = 21 * i % 55;
        m_numbers[size_t(place)] = next;
        next = difference(number, next);
        number = m_numbers[size_t(place)];
    }
    for (int round = 0; round < 4; ++round)
        for (int i = 1; i < 56; ++i)
            m_numbers[size_t(i)] = difference(m_numbers[size_t(i)], m_numbers[size_t(1 + (i + 30) % 55)]);
}

int32_t SubtractiveRandom::next(int32_t low, int32_t high)
{
    m_first = m_first % 55 + 1;
    m_second = m_second % 55 + 1;
    int32_t number = m_numbers[size_t(m_first)] - m_numbers[size_t(m_second)];
    if (number == kLargest) --number;
    if (number < 0) number += kLargest;
    m_numbers[size_t(m_first)] = number;
    return static_cast<int32_t>(low + int64_t(number * (1.0 / kLargest) * (int64_t{high} - low)));
}

}

PelluxRandom::PelluxRandom()
{
    SubtractiveRandom random(1066);
    m_numbers.reserve(randomBufferSize);
    for (int i = 0; i < randomBufferSize; ++i) m_numbers.push_back(random.next(0, 2'130'706'432));
}

int PelluxRandom::getRandomNumber(int max)
{
    if (max < 1) return 0;
    const int number = predictRandomNumber(max);
    m_next = (m_next + 1) % m_numbers.size();
    return number;
}

// The game doesn't use this yet.

IPoint PelluxRandom::getRandomOfset(IPoint from, int minRange, int maxRange)
{
    for (int32_t* coordinate : {&from.x, &from.y}) {
        const int side = 2 * getRandomNumber(2) - 1;  // has to be drawn first
        *coordinate += int16_t(side * (minRange + getRandomNumber(maxRange - minRange + 1)));
    }
    return from;
}
