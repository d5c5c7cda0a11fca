#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/ResearchEnums.h"

#include <span>
#include <utility>

/// The ten powers that the attacker pays with tactical points; the other values of eTacticalPowers are placements.

int getTacticalPowerCost(eTacticalPowers power);
bool isDeployPower(eTacticalPowers power);
/// Whether it sends a cohort into the battle, or the legate.
constexpr bool isPlacement(eTacticalPowers power)
{
    return power >= eTacticalPowers::place_centurion && power <= eTacticalPowers::place_cohort_50;
}

struct TacticalPowerEffect {
    int ticks = 0;
    float value = 0;  // damage, factor or hit points, as the power has it
};
TacticalPowerEffect getTacticalPowerEffect(eTacticalPowers power, int level);
/// Seconds and value as a level of the research gives them.
std::pair<double, double> getTacticalPowerLevel(Researches research, int level);

/// Levels of an attacker's research: 1 to 13 by basic troop, from 14 on by power.
constexpr size_t kAttackerResearches = 20;
/// The place of a power's level among these; 0 for what is no power.
size_t getTacticalPowerResearchIndex(eTacticalPowers power);
bool isTacticalPowerResearchAvailable(std::span<const int32_t> attackerTroopResearches, eTacticalPowers power);

/// Cells that an effect reaches.
float GetFlyTypeRadius(eFlyType flyType);
eFlyType ConvertTacticalPowerToFlyType(eTacticalPowers power);

// The game doesn't use these yet.

TacticalPowerCategories GetTacticalPowerCategoryFromTacticalPower(eTacticalPowers power);
eTacticalPowers ConvertFlyTypeToTacticalPower(eFlyType flyType);
