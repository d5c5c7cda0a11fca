#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/RuleTables.h"

// The table behind ResearchRules and ResearchOrder. Other files don't include it.

// clang-format off
RULE_ROW(ResearchRow,
    (Researches, research),
    (int, baseRank),            // the player's rank for the first level; 0 = granted from the beginning
    (int, ranksPerLevel),
    (bool, hiddenAtLevelZero),  // not offered until the player has obtained a level by other means
    (Researches, needs),        // required research
    (Researches, attached),     // starts together with this one
    (int, levels),
    (ResearchGroups, group),
    (Commodities, commodity),
    (int, battleSlot, -1))      // index of its level in the lists that battles use; -1 = none
// clang-format on

const RuleTable<ResearchRow>& researchTable();

/// The player's rank required for the step from a level to the next one.
int getRankForLevel(const ResearchRow& row, int currentLevel);
