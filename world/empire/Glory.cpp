#include "world/World.h"
#include "world/empire/Sections.h"

void tellEpochs(World& world, EmpireStatus& status)
{
    const GameSettingsDataCore& settings = world.settings();
    status.currentEpoch = settings.currentEpoch;
    status.numRoundsPerEpoch = settings.numRoundsPerEpoch.value_or(std::vector<int32_t>());
    status.gloryPerRound = settings.gloryPerRound.value_or(std::vector<int32_t>());
    status.lastGloryRoundWinningHouse = settings.lastGloryRoundWinningHouse;
}

void tellHouses(World& world, EmpireChanges& changes) { changes.houses = world.alliances.houses; }

/// No round has ended yet.
void tellLastRound(World&, EmpireChanges&) {}
