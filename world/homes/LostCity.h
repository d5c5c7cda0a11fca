#pragma once

#include "model/rules/CityEnums.h"

#include <cstdint>

class World;
struct Citizen;

/// Removes a player from the city in one of the slots (0 … 4). An office there passes on, and all belongings are kept
/// for the slot's next city.
void leaveCity(World& world, Citizen& citizen, int slot);

/// Takes a player's city away. `reason` is told at the player's next login.
void loseCity(World& world, Citizen& citizen, int slot, CityLostReasons reason);
void reportCityLoss(World& world, Citizen& citizen, int64_t cityShardID, CityLostReasons reason);

/// Restores the kept belongings once the slot has a city again.
void restoreBelongings(World& world, Citizen& citizen, int slot);
