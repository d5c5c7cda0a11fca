#pragma once

#include "base/Bytes.h"

#include <string>

// What the other citizens are called and what their seals show. Both follow from their number, from 0 on.

constexpr int kOtherCitizens = 160;

std::string nameOfCitizen(int number);
Bytes sealOfCitizen(int number);
