#pragma once

#include <cstdint>
#include <string>

// Picture, name and description of an item of a fort's plan, by its type.
std::string pictureOfFortItem(uint8_t type);
std::string titleOfFortItem(uint8_t type);
std::string bodyOfFortItem(uint8_t type);
