#include "world/Progress.h"

#include "model/city/PlayerInSlot.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Production.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

using enum ErrorCodes;

void finishResearches(World& world, Citizen& citizen, int grace)
{
    if (endResearches(citizen, world.now().plusSeconds(grace))) updateSlots(world, citizen);
}

void updateSlots(World& world, const Citizen& citizen)
{
    for (const PlayerCityData& entry : citizen.cityData)
        if (City* city = entry.thisShardID > 0 ? world.cities.find(entry.thisShardID) : nullptr)
            showInSlot(city->shard, citizen);
}
