#pragma once

#include "model/rules/BattleEnums.h"

#include <string>

struct SEntityParameters;

/// The lines of a troop's page. Strengths, weaknesses and special abilities are texts, the others numbers.
// clang-format off
ENUM(TroopStatTypes,
    unitDPS = 0, structureDPS, hitPoints, siegeEquiptmentDPS, range, lessEffectiveAgainst, strengths, movementSpeed,
    weaknesses, specialAbilities)
// clang-format on

/// Returns the text in a line of a Roman troop's page. `sEntParam` contains the values for the troop's level.
std::string GetTroopStatValueLocalized(eTroopType tType, TroopStatTypes tsType, const SEntityParameters& sEntParam);

// The game doesn't use this yet.

/// The name of a tactical power.
std::string GetLocalizedPower(eTacticalPowers power);
