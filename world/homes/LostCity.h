#pragma once

#include "model/rules/CityEnums.h"

#include <cstdint>

class World;
struct Citizen;

// `cityID` is the PlayerCityData::ID of one of the player's homes: 0 … 4, also its index in `cityData`.

/// Removes a player from a city. The player loses any office there; all belongings are kept for the home's next city.
void leaveCity(World& world, Citizen& citizen, int cityID);

/// Takes a player's city away, and reports it. `reason` is told at the player's next login.
void loseCity(World& world, Citizen& citizen, int cityID, CityLostReasons reason);
/// Reports the loss of a city that the player has already left.
void reportCityLoss(World& world, Citizen& citizen, int64_t cityShardID, CityLostReasons reason);

/// Restores the kept belongings once the home is in a city again.
void restoreBelongings(World& world, Citizen& citizen, int cityID);
