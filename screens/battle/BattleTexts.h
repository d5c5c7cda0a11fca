#pragma once

#include "model/rules/BattleEnums.h"

#include <string>

struct PowerTexts {
    std::string title;
    std::string body;
};
PowerTexts textsOf(eTacticalPowers power);
PowerTexts textsOf(TacticalPowerCategories category);
