#include "model/shard/PelluxRandom.h"

#include "base/SubtractiveRandom.h"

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
        const int side = 2 * getRandomNumber(2) - 1;  // drawn first
        *coordinate += int16_t(side * (minRange + getRandomNumber(maxRange - minRange + 1)));
    }
    return from;
}
