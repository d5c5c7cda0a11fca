/*
 * Fills in the epoch, the glory round and the houses for the empire's file. The values are copied
 * from settings, calendar and alliances, so nothing in the world changes.
 */
#include "base/Find.h"
#include "world/World.h"
#include "world/empire/Sections.h"

void addEpochs(World& world, EmpireStatus& status)
{
    const GameSettingsDataCore& settings = world.settings();
    status.currentEpoch = settings.currentEpoch;
    status.numRoundsPerEpoch = vectorOf(settings.numRoundsPerEpoch);
    status.gloryPerRound = vectorOf(settings.gloryPerRound);
    status.gloryRoundEndDate = world.clock.calendar.roundEnds;
    const auto [start, end] = world.worlds.downtimeIn(world);
    status.downtimeStart = start;
    status.downtimeEnd = end;
    status.lastGloryRoundWinningHouse = settings.lastGloryRoundWinningHouse;
}

void addHouses(World& world, EmpireChanges& changes)
{
    changes.houses = world.alliances.houses;
    // The name of a dux's alliance goes into the copied house. An alliance whose HouseID matches
    // no house is passed over.
    for (const Alliance& alliance : world.alliances.alliances)
        if (House* house = isDux(alliance) ? findIn(changes.houses, alliance.HouseID, &House::HouseID) : nullptr)
            house->DuxName = alliance.name;
}

void addLastGloryRound(World& world, EmpireChanges& changes)
{
    changes.latestGloryRoundInfo = world.clock.calendar.lastRound;
}
