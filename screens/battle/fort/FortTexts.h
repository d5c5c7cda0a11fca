#pragma once

#include "ui/Descriptions.h"

#include <cstdint>
#include <string>

// Picture, name and description of an item of a fort's plan, by its type.
std::string pictureOfFortItem(uint8_t type);
ui::TitledText textsOfFortItem(uint8_t type);
