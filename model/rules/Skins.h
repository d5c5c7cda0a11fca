#pragma once

#include "model/rules/SkinEnums.h"

#include <string_view>

// Ornaments go by names such as "skin_ft_0012": a prefix by kind, and a number.

/// Empty for an unknown kind.
std::string_view GetSkinItemStringFromSkinType(SkinTypes type);
/// The number in a name of that kind (Unknown = of any); -1 for what is no such name.
int validateSkinItemString(std::string_view itemName, SkinTypes type);
