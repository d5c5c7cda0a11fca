#pragma once

#include "model/rules/BattleEnums.h"

#include <string>

struct PowerTexts {
    std::string title, body;
};
PowerTexts textsOf(eTacticalPowers power);
PowerTexts textsOf(TacticalPowerCategories category);
