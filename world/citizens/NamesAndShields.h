#pragma once

#include "base/Bytes.h"

#include <string>

// Names and shields of the simulated citizens. Both follow from the citizen's number, from 0.

constexpr int kNumSimulatedCitizens = 160;

std::string nameOfCitizen(int number);
Bytes shieldOfCitizen(int number);
