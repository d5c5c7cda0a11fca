#pragma once

#include "model/rules/BattleEnums.h"

#include <string>

struct SEntityParameters;

/// The lines of a troop's page. Those about strengths, weaknesses and special abilities are texts, the others figures.
// clang-format off
ENUM(TroopStatTypes,
    unitDPS = 0, structureDPS, hitPoints, siegeEquiptmentDPS, range, lessEffectiveAgainst, strengths, movementSpeed,
    weaknesses, specialAbilities)
// clang-format on

/// The text of such a line for a Roman troop; `sEntParam` as the troop is at its level.
std::string GetTroopStatValueLocalized(eTroopType tType, TroopStatTypes tsType, const SEntityParameters& sEntParam);

// The game doesn't use this yet.

/// A power of the battle by name.
std::string GetLocalizedPower(eTacticalPowers power);
