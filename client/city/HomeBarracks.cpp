/*
 * Finds the barracks by the legion's owner and its marked ID; without barracks the answer is
 * false.
 */
#include "client/city/HomeBarracks.h"

#include "model/city/PlayerInSlot.h"
#include "model/layer/Combat.h"

bool IsLegionEPTRAtHomeBuilding(const Shard& shard, const EPtr& legion)
{
    const auto barracks = findBarracks(shard, legion.E2_Player(), markedLegionID(legion));
    return barracks && tileOf(legion) == yardOf(*barracks);
}
