#include "world/citizens/Rivals.h"

#include "base/Find.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"
#include "world/citizens/Population.h"
#include "world/empire/Territory.h"

#include <algorithm>

namespace {

void settleRivalsOf(World& world, int64_t cityShardID)
{
    constexpr int kRivals = 2;
    constexpr int kReach = 5;  // in links of the empire map
    const auto isInhabited = [&](int64_t city) { return world.places.isInhabited(city); };
    std::vector<int64_t> adjacentCities;  // have no room between them
    std::vector<int64_t> emptyCities;     // the others, the nearest first
    for (int links = 1; links <= kReach; ++links) {
        std::vector<int64_t> cities = world.map.zoneLinkMap.getNeighbouringShards(std::vector{cityShardID}, links);
        // Elsewhere citizens have other ranks, and would be no match for each other.
        std::erase_if(cities, [&](int64_t shardID) {
            return !ShardIdentifier::isPlayerShard(shardID) ||
                   world.map.levelOf(shardID) != world.map.levelOf(cityShardID);
        });
        if (std::ranges::count_if(cities, isInhabited) >= kRivals) return;
        if (links == 1) adjacentCities = cities;
        for (const int64_t city : cities)
            if (!isInhabited(city) && !contains(adjacentCities, city)) addOnce(emptyCities, city);
    }
    if (emptyCities.empty()) return;
    // Cities of Italy often own all places around Rome. Then rivals settle there anyway, and fight for these places.
    const int64_t city = std::ranges::max(emptyCities, {}, [&](int64_t shardID) {
        return std::min(int(listFreePlaces(world, shardID).size()), kFirstPlacesOfACity);
    });
    inhabit(world, city);
    giveFirstPlaces(world, city);  // the second rivals follow on the next day
}

}

void settleRivals(World& world)
{
    for (const int64_t city : partOfEach(world.places.places, &Place::shardID))
        if (!listPersonsIn(world, city).empty()) settleRivalsOf(world, city);
}
