#pragma once

#include "model/rules/CityEnums.h"

class World;
struct Citizen;

/// A player loses the city in one of his slots (0 … 4), however that came about. His office there passes on, his
/// legions and collectors come home, and what he owned waits for the slot's next city. He hears of it at his next
/// login.
void loseCity(World& world, Citizen& citizen, int slot, CityLostReasons reason);

/// The slot has a city again: what he owned is his.
void returnWhatWasLost(World& world, Citizen& citizen, int slot);
