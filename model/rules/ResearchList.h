#pragma once

#include "model/records/Research.h"

#include <span>

/// The researches of a player, as the server keeps them. Where one is listed twice the first entry counts.
using ResearchList = std::span<const ResearchItem>;
