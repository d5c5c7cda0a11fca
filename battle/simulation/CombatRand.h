#pragma once

#include "battle/Battle.h"
#include "model/layer/IPoint.h"

#include <span>

namespace battle {

/// Random numbers for what all battles share, such as the heights of the ground: a fixed table, read in a loop.
class CombatRand {
public:
    explicit CombatRand(int seed) : m_location(seed) {}

    int Next(int max) { return draw() % max; }
    int Next(int min, int max) { return min + draw() % (max - min); }

private:
    int draw();

    int m_location;
};

/// Returns 2000 numbers between 0 and 65535, or none if their file is damaged. Battles aren't possible then.
std::span<const int32_t> randomValues();

/// The random numbers of one battle. One draw more or less changes the rest of the battle.
class GameLib {
public:
    /// Returns 0 to max - 1.
    int getRandomNumber(int max);
    /// Turns an angle by a random number of degrees, from `min` to `max` - 1.
    float randomiseAngleToSide(float thisAngle, int min, int max);
    FPoint getRandomXYInRadius(float radius);

    int randomBufferPtr = 0;  // index of the next number
};

}
