#pragma once

#include "base/Enum.h"

// clang-format off
namespace ui {

/// What an item of the top bar shows.
ENUM(InfoType,
    Vavurod = 0, BuildTeams, Denarii, CommandPoints, TacticalPoints, ImperialPoints, SenatePoints, RelocationPoints,
    Prestige, none)

}
