#pragma once

#include <cstdint>

class World;

/// Removes cargoes that collectors have loaded in a town or village.
void takeCargoes(World& world, int64_t placeID, int cargoes);

/// Updates the number of goods in towns on the empire map, as towns produce while they rest.
void countTownGoods(World& world);
