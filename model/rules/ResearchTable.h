#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/RuleTables.h"

// The table behind ResearchRules and ResearchOrder; nobody else needs it.

// clang-format off
RULE_ROW(ResearchRow,
    (Researches, research),
    (int, baseRank),        // of the player, for the first level; 0 = held from the beginning
    (int, ranksPerLevel),
    (bool, onlyOnceHeld),   // not offered before the player has a level by other means
    (Researches, needs),    // must have a level first
    (Researches, attached), // starts together with this one
    (int, levels),
    (ResearchGroups, group),
    (Commodities, commodity),
    (int, battleSlot, -1))
// clang-format on

const RuleTable<ResearchRow>& researchTable();

/// The rank that the step from a level to the next one asks for.
int getRankForLevel(const ResearchRow& row, int currentLevel);
