#pragma once

#include "model/rules/SkinEnums.h"

#include <string>

/// The decorations on the top of a forum.
std::string GetTopperName(ForumTopperIDs topperID);
/// All worlds share one text for each metal.
std::string GetTopperDescription(ForumTopperIDs topperID);
