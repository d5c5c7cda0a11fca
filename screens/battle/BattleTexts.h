/*
 * Declares the lookups of titles and bodies for tactical powers.
 */
#pragma once

#include "model/rules/BattleEnums.h"
#include "ui/Descriptions.h"

ui::TitledText textsOf(eTacticalPowers power);
ui::TitledText textsOf(TacticalPowerCategories category);
