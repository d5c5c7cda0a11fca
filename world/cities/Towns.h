#pragma once

#include <cstdint>

class World;

/// Collectors load so many cargoes in a town or village.
void takeCargoes(World& world, int64_t placeID, int cargoes);

/// Towns go on working while nobody looks at them: the empire map shall tell what they have made.
void countTownGoods(World& world);
