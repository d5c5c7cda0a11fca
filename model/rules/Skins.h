#pragma once

#include "model/rules/SkinEnums.h"

#include <string>
#include <string_view>

// Skins are ornaments for forums and shields. Their names, such as "skin_ft_0012", have a prefix for the kind and a
// number.

/// Empty for an unknown kind.
std::string_view GetSkinItemStringFromSkinType(SkinTypes type);
/// Returns the number in the name of a skin of this kind (Unknown = any kind), or -1 for other names.
int validateSkinItemString(std::string_view itemName, SkinTypes type);
std::string nameOfTopper(int topper);
