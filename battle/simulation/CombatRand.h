#pragma once

#include "battle/Battle.h"

#include <span>

namespace battle {

/// Chance that is the same everywhere: it reads a fixed table round and round.
class CombatRand {
public:
    explicit CombatRand(int seed) : m_location(seed) {}

    int Next(int max) { return draw() % max; }
    int Next(int min, int max) { return min + draw() % (max - min); }

private:
    int draw();

    int m_location;
};

/// 2000 numbers from 0 to 65535, in `assets/battle-rules`. Without them there is no battle.
std::span<const int32_t> randomValues();

/// The chance of one battle. Every draw counts: one more or less and all that follows is another battle.
class GameLib {
public:
    /// 0 to max - 1.
    int getRandomNumber(int max);
    /// Turns an angle by `min` to `max` - 1 degrees.
    float randomiseAngleToSide(float thisAngle, int min, int max);
    struct Offset {
        float x;
        float y;
    };
    Offset getRandomXYInRadius(float radius);

    int randomBufferPtr = 0;
};

}
