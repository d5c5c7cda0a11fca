#pragma once

#include "model/rules/RuleTables.h"

// clang-format off
RULE_ROW(EpochRules,
    (int, epoch),
    (int, researchTimeDivisor, 1),
    (int, buildTimeDivisor, 1),
    (int, explorerTimeDivisor, 1),
    (int, legionSpeedFactor, 1),
    (int, townProductionFactor, 1),
    (int, relocationPointFactor, 1),
    (int, senateRewardFactor, 1),
    (int, gloryRounds),
    (int, gloryPerRound),
    (int, battleRewardFactor, 1),
    (double, commandPointCapFactor, 1))
// clang-format on

/// Returns the rules of the nearest epoch if there is no such one.
const EpochRules& epochRules(int epoch);
