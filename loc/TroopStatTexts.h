#pragma once

#include "model/rules/BattleEnums.h"

#include <string>

struct SEntityParameters;

/// The lines of a troop's page. Only strengths, weaknesses and special abilities have a text.
// clang-format off
ENUM(TroopStatTypes,
    unitDPS = 0, structureDPS, hitPoints, siegeEquiptmentDPS, range, lessEffectiveAgainst, strengths, movementSpeed,
    weaknesses, specialAbilities)
// clang-format on

/// Returns the strengths, weaknesses or special abilities of a Roman troop. `sEntParam` contains the values for its
/// level.
std::string GetTroopStatValueLocalized(eTroopType tType, TroopStatTypes tsType, const SEntityParameters& sEntParam);

// Unused part of the agreed interface:

/// The name of a tactical power.
std::string GetLocalizedPower(eTacticalPowers power);
