#pragma once

#include "world/players/Citizen.h"

class City;
class World;

// A player's forts belong to him; the maps show how whole they are.

/// When the next repair of his ends.
DateTime nextRepairEnd(const Citizen& citizen);
void endRepairs(World& world, Citizen& citizen);

/// His plans in a city; who has none yet gets the first one.
std::vector<CityDefenseSetups_Forts> fortsIn(Citizen& citizen, const City& city);

/// After a battle or a repair.
void showForts(World& world, const Citizen& citizen, int64_t cityShardID);
