#include "world/World.h"
#include "world/empire/Sections.h"

/// Adds the armies on the map and the announced wave.
void addInvasions(World& world, EmpireChanges& changes)
{
    changes.invasions = world.places.invasions;
    const BarbarianPlans& plans = world.barbarians;
    if (plans.marker < 0) return;
    const bool isPending = plans.nextWave < DateTime::maximum();
    ClientInvasionMarkerInfo& info = changes.invasionMarkersInfo.emplace_back();
    info.invasionMarkerID = info.enemyType = plans.marker;  // a barbarian people and its marker have the same number
    info.secondsUntilWave = isPending ? int32_t((plans.nextWave - world.now()) / 1s) : -1;
    info.secondsWaveOff = kTimeBetweenWaves / 1s;
    info.numWaves = kWavesOfAPeople;
    info.currentWave = plans.wave + 1;  // the announced wave, which follows the latest
}
