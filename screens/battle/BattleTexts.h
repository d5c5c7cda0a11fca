#pragma once

#include "model/rules/BattleEnums.h"

#include <string>

/// "Legionaries"; empty for what is no troop.
std::string getTroopNameLocalized(eTroopType type);

struct PowerTexts {
    std::string title, body;
};
PowerTexts textsOf(eTacticalPowers power);
PowerTexts textsOf(TacticalPowerCategories category);
