#pragma once

#include "world/World.h"

/// When most of the tests' worlds begin.
inline const DateTime kStart = DateTime::fromText("2030-01-01T00:00:00Z").value();

/// Lets time pass cycle by cycle, as in a running server. World::pass() does it in a single step.
inline void tick(World& world, DateTime::Duration time)
{
    for (; time > 0s; time -= World::kCycle) world.tick();
}

/// Lets time pass until `isReached` returns true, but not endlessly. Returns how long it was.
template <class IsReached>
DateTime::Duration tickUntil(World& world, IsReached isReached, DateTime::Duration longest = 12 * 24h)
{
    DateTime::Duration time{};
    for (; time < longest && !isReached(); time += World::kCycle) world.tick();
    return time;
}

/// After this time each simulated citizen has had a turn. They take one cycle each.
constexpr auto kEverybodysTurn = 200 * World::kCycle;

/// Lets time pass without a server.
inline void skipTime(World& world, DateTime::Duration time) { world.catchUp(world.machineNow() + time); }

/// Lets a night pass without a server, and the first minute of the next evening.
inline void skipNight(World& world, DateTime::Duration length = 23h)
{
    skipTime(world, length);
    tick(world, 1min);
}

/// Finishes the work that waits when Worlds::worksInSteps is set.
inline void finishSteps(Worlds& worlds)
{
    while (worlds.doNextStep()) continue;
}
