#include "model/city/LongPause.h"

#include "model/city/CityValues.h"
#include "model/city/PanelValues.h"
#include "model/city/Towns.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/Income.h"

void skipCycles(Shard& shard, int64_t cycles, int currentEpoch)
{
    const double hours = double(cycles) / GameSettings::kCyclesPerHour;
    if (const auto colony = findColony(shard)) {
        const buildingResourceValues values = getColonyValues(shard, *colony, kNoUpgrade, currentEpoch);
        const double made = values.actualProducedPerHourWithCards * hours * Building::kThousandths;
        shard.getBuildingPtr(colony->buildingID)
            ->set_storedCommodities(
                addIncome(colony->storedCommodities(), made, values.actualCapacityWithCards * Building::kThousandths));
    }
    for (ShardResources resident : shard.getAllActiveShardResources()) {
        Building forum = *shard.getBuildingPtr(resident.ID);  // a player's slot and forum have the same number
        constexpr double kUnit = GameSettings::forumTaxFixedPointMultiplier;
        const double taxes = getTotalCoinPerHour(shard, forum.Player()) * hours * kUnit;
        const double cap = getForumTaxCapacity(getEffectiveForumType(forum, shard.gameTick())) * kUnit;
        forum.set_B4_Stored_Forum_Tax(addIncome(forum.B4_Stored_Forum_Tax(), taxes, cap));
    }
    shard.updateID += cycles;  // advances the game time
}
