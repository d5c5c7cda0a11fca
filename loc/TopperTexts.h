#pragma once

#include "model/rules/SkinEnums.h"

#include <string>

/// Toppers are the statues on the pillars of forums.
std::string GetTopperName(ForumTopperIDs topperID);
/// The toppers of all worlds share a text for each material: stone, bronze, silver and gold.
std::string GetTopperDescription(ForumTopperIDs topperID);
