/*
 * Stores a legion's lock as an end time and shows it on the city map as a count of steps.
 */
#include "world/war/Defender.h"

#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/rules/Legions.h"

#include <algorithm>
#include <cstdint>

void lockLegion(World& world, Legion& legion, DateTime until)
{
    legion.battleLockTimeout = until;
    // Outside a city, or without a marker there, only the legion's own timeout changes.
    City* city = isInCity(legion) ? world.city(legion.currentShard) : nullptr;
    if (auto marker = city ? findMarker(city->shard, legion) : std::nullopt)
        marker->set_E1_BattleLockedClock(clockUntil(world, until));
}

// At a pace of 2, the five real minutes become ten on the world's clock.
DateTime endOfLock(const World& world) { return world.now() + kTimeOfALock * world.pace(); }

uint8_t clockUntil(const World& world, DateTime until)
{
    using Step = std::chrono::duration<int64_t, std::ratio<kSecondsPerLockStep>>;
    // Rounding up keeps a lock visible until it ends: 41 seconds give 5 steps, 1 second still
    // gives 1. The clamp turns past times into 0 and keeps long ones from wrapping around in the
    // byte.
    const int64_t remaining = std::chrono::ceil<Step>(until - world.now()).count();
    return uint8_t(std::clamp<int64_t>(remaining, 0, UINT8_MAX));
}
