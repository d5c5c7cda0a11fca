#include "world/Homes.h"

#include "model/rules/MapDistance.h"
#include "model/rules/ShardIdentifier.h"
#include "world/Newcomers.h"
#include "world/maker/CityMaker.h"

#include <algorithm>

namespace {

/// All cities of the homeland, or of the newcomers' island, nearest first.
std::vector<int64_t> homeland(const World& world)
{
    const int level = world.plan.isIsland() ? 0 : world.plan.firstProvinceLevel;
    std::vector<int64_t> cities{world.cityID()};
    for (const auto& [xyID, place] : world.map.mapData)
        if (const int64_t shardID = world.map.getShardIDFromXY(xyID); shardID != world.cityID() &&
                                                                      ShardIdentifier::isPlayerShard(shardID) &&
                                                                      world.map.getProvinceLevel(xyID) == level)
            cities.push_back(shardID);
    std::ranges::stable_sort(cities, {}, [&](int64_t shardID) { return getMapDistance(world.cityID(), shardID); });
    return cities;
}

}

bool giveHome(World& world, Citizen& citizen)
{
    for (const int64_t shardID : homeland(world))
        if (City* city = world.visit(shardID))
            if (const int place = findFreePlace(city->shard); place > 0 && moveIn(world, citizen, *city, place, 0))
                return true;
    return false;
}
