#include "world/cities/Towns.h"

#include "model/city/Towns.h"
#include "model/empire/Cargoes.h"
#include "world/World.h"

#include <algorithm>

void takeCargoes(World& world, int64_t placeID, int cargoes)
{
    constexpr auto kTimeToRestock = 6h;
    Place& place = world.places.at(placeID);
    const int cargoesOutsideColony = countCargoes(world.places, placeID, world.now()) - place.colonyCargoes;
    // The colony is emptied first, so that the town's buildings can continue to produce.
    if (City* town = place.colonyCargoes > 0 ? world.city(placeID) : nullptr) {
        cargoes -= takeColonyCargoes(town->shard, cargoes);
        place.colonyCargoes = countColonyCargoes(town->shard);
    }
    if (cargoes < 1) return;
    place.cargoes = std::max(0, cargoesOutsideColony - cargoes);
    // The first visit sets the time. Later visits don't postpone it, as players have been told when to come back.
    if (place.nextRestock <= world.now()) place.nextRestock = world.now() + kTimeToRestock;
}

void countTownGoods(World& world)
{
    // The server simulates resting towns anyway, and copyOutlines() then updates their numbers.
    const bool isServer = world.worlds.worksInSteps;
    if (isServer) return;
    for (Place& place : world.places.places) {
        if (place.numProducers < 1) continue;
        if (const City* town = world.cities.read(place.shardID)) place.colonyCargoes = countColonyCargoes(town->shard);
    }
}
