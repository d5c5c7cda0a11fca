#pragma once

#include "world/World.h"

/// Lets cycles of ten seconds pass.
inline void tick(World& world, int cycles)
{
    for (int cycle = 0; cycle < cycles; ++cycle) world.tick();
}

/// Lets time pass until `isReached` returns true, but not endlessly. Returns the number of cycles that have passed.
template <class IsReached> int tickUntil(World& world, IsReached isReached, int maxCycles = 100'000)
{
    int cycles = 0;
    for (; cycles < maxCycles && !isReached(); ++cycles) world.tick();
    return cycles;
}

/// Lets time pass with all deadlines running on. catchUp() takes the time for an absence of the server and postpones
/// them by it, so they are first moved to an earlier time. Barbarian armies still spare players' places, as in any
/// absence.
inline void passWithDeadlines(World& world, std::chrono::seconds time)
{
    world.clock.addAbsence(-time / 1s);
    world.catchUp(world.now() + time);
}

/// Finishes the work that waits when Worlds::worksInSteps is set. doNextStep() returns -1 when nothing is left.
inline void finishSteps(Worlds& worlds)
{
    while (worlds.doNextStep() >= 0) continue;
}
