#pragma once

#include "model/rules/CityEnums.h"

#include <cstdint>

class World;
struct Citizen;

/// A player leaves the city in one of his slots (0 … 4). His office there passes on, and all that he owned waits for
/// the slot's next city.
void leaveCity(World& world, Citizen& citizen, int slot);

/// A player loses the city in one of his slots against his will, however that came about. He hears of it at his next
/// login.
void loseCity(World& world, Citizen& citizen, int slot, CityLostReasons reason);
void tellOfLoss(World& world, Citizen& citizen, int64_t cityShardID, CityLostReasons reason);

/// The slot has a city again: what he owned is his.
void returnWhatWasLost(World& world, Citizen& citizen, int slot);
