#pragma once

#include "base/Bytes.h"

#include <string>

struct WorldPlan;

// Names and seals of the simulated citizens. Both follow from the citizen's number, from 0.

constexpr int kNumSimulatedCitizens = 160;

/// Returns the number for the name and seal of a world's next simulated citizen, the `count`th of that world. A
/// player who moves on from the newcomers' island, or to the next world, meets other people there.
int numberOfCitizen(const WorldPlan& plan, int count);
std::string nameOfCitizen(int number);
Bytes sealOfCitizen(int number);
