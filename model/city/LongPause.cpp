#include "model/city/LongPause.h"

#include "model/city/CityLife.h"
#include "model/city/CityValues.h"
#include "model/city/PanelValues.h"
#include "model/city/Towns.h"
#include "model/rules/GameSettings.h"

void skipCycles(Shard& shard, int64_t cycles, int currentEpoch)
{
    const double hours = double(cycles) / GameSettings::kCyclesPerHour;
    if (const auto colony = findColony(shard)) {
        const double perHour = getColonyValues(shard, *colony, kNoUpgrade, currentEpoch).actualProducedPerHourWithCards;
        addToColony(shard, *colony, perHour * hours * Building::kThousandths);
    }
    for (ShardResources resident : shard.getAllActiveShardResources()) {
        const Building forum = *shard.getBuildingPtr(resident.ID);  // a player's slot and forum have the same number
        const double coins = getTotalCoinPerHour(shard, forum.Player()) * hours;
        addTaxes(forum, coins * GameSettings::forumTaxFixedPointMultiplier, shard.gameTick());
    }
    shard.updateID += cycles;  // advances the game time
}
