#pragma once

#include "model/rules/SkinEnums.h"

#include <optional>
#include <string>
#include <string_view>

// Skins are ornaments for forums and shields. Their names, such as "skin_ft_0012", have a prefix for the kind and a
// number.

/// Empty for an unknown kind.
std::string_view GetSkinItemStringFromSkinType(SkinTypes type);
/// Returns the number in the name of a skin of this kind (Unknown = any kind), or -1 for other names.
int validateSkinItemString(std::string_view itemName, SkinTypes type);
std::string nameOfTopper(int topper);

/// A topper that the winners of a world get: "Gold" and "7" for goldWorld7.
struct WorldTopper {
    std::string metal;
    std::string world;
};
/// Returns nothing for toppers that belong to no world.
std::optional<WorldTopper> worldTopper(ForumTopperIDs topper);
