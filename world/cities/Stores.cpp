/*
 * Reads a player's goods from a city and writes them back to the player's slot there.
 */
#include "world/cities/Stores.h"

#include "model/actions/Warehouse.h"
#include "world/World.h"

std::optional<Store> readStore(World& world, const Citizen& citizen, int64_t cityShardID)
{
    const City* city = world.cities.read(cityShardID);
    return city ? storeIn(city->shard, citizen) : std::nullopt;
}

void writeStore(World& world, const Citizen& citizen, const Store& store)
{
    City* city = world.city(store.shardID);
    auto slot = slotIn(city, citizen.userID);
    if (!slot) return;
    // Starts at 1, so the entry at index 0 is never written back.
    for (size_t i = 1; i < store.commodities.size(); ++i) slot->setCommodity(Commodities(i), store.commodities[i]);
}
