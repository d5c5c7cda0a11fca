#pragma once

#include "model/rules/SkinEnums.h"

#include <string>

/// The ornaments on top of a forum.
std::string GetTopperName(ForumTopperIDs topperID);
/// The toppers of all worlds share a text for each metal.
std::string GetTopperDescription(ForumTopperIDs topperID);
