#pragma once

#include "world/World.h"

/// When most of the tests' worlds begin.
inline const DateTime kStart = DateTime::fromText("2030-01-01T00:00:00Z").value();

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

/// Lets a night pass without a server, and the first minute of the next evening.
inline void skipNight(World& world, std::chrono::seconds length = 23h)
{
    world.catchUp(world.now() + length);
    tick(world, 6);
}

/// Finishes the work that waits when Worlds::worksInSteps is set.
inline void finishSteps(Worlds& worlds)
{
    while (worlds.doNextStep()) continue;
}
