#pragma once

#include <cstdint>
#include <string>

// What may stand in a fort, by the type of its plan's items: a picture, a name, and what it is good for.
std::string pictureOfFortItem(uint8_t type);
std::string titleOfFortItem(uint8_t type);
std::string bodyOfFortItem(uint8_t type);
