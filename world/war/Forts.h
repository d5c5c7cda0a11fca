#pragma once

#include "world/players/Citizen.h"

class City;
class Shard;
class World;

// Players' forts. They are stored with their owners; the maps only show their condition.

/// When the next repair ends.
DateTime nextRepairEnd(const Citizen& citizen);
/// Completes the repairs that are due.
void endRepairs(World& world, Citizen& citizen);

/// Plans the forts of new buildings. Simulated citizens plan them as their rank allows.
void planMissingForts(Citizen& owner, const Shard& city);
/// Returns the player's forts in a city, and plans missing ones.
std::vector<CityDefenseSetups_Forts> fortsIn(Citizen& citizen, const City& city);

/// Updates the forts' condition on a city's map, after a battle or a repair.
void showForts(World& world, const Citizen& citizen, int64_t cityShardID);
