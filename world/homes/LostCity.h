#pragma once

#include "model/rules/CityEnums.h"

#include <cstdint>

class World;
struct Citizen;

/// Removes a player from the city in one of the slots (0 … 4). The player loses any office there; all belongings are
/// kept for the slot's next city.
void leaveCity(World& world, Citizen& citizen, int slot);

/// Takes a player's city away, and reports it. `reason` is told at the player's next login.
void loseCity(World& world, Citizen& citizen, int slot, CityLostReasons reason);
/// Reports the loss of a city that the player has already left.
void reportCityLoss(World& world, Citizen& citizen, int64_t cityShardID, CityLostReasons reason);

/// Restores the kept belongings once the slot has a city again.
void restoreBelongings(World& world, Citizen& citizen, int slot);
