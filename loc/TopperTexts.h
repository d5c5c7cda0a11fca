#pragma once

#include "model/rules/SkinEnums.h"

#include <string>

/// The decorations on the top of a forum.
std::string GetTopperName(ForumTopperIDs topperID);
/// The toppers of all worlds share a text for each material: stone, bronze, silver and gold.
std::string GetTopperDescription(ForumTopperIDs topperID);
