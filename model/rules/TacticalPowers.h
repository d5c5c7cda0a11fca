#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/ResearchEnums.h"

#include <optional>
#include <span>
#include <utility>

// The ten powers that an attacker buys with tactical points. Other values of eTacticalPowers place troops or order a
// retreat.

int getTacticalPowerCost(eTacticalPowers power);
bool isDeployPower(eTacticalPowers power);  // sends troops that are on the battlefield to one spot
constexpr bool helpsTroops(eTacticalPowers power)
{
    return power == eTacticalPowers::heal || power == eTacticalPowers::rally;
}
/// Returns the power whose deploy marker moves these troops.
eTacticalPowers getPowerTypeFromTroopType(eTroopType troopType);
/// Returns whether the value brings the legate or a cohort onto the battlefield.
constexpr bool isPlacement(eTacticalPowers power)
{
    return isBetween(power, eTacticalPowers::place_centurion, eTacticalPowers::place_cohort_50);
}

/// Returns the power that places a cohort, by its index in the legion's formations, or the legate (-1).
constexpr eTacticalPowers placementOf(int cohort)
{
    const auto power = eTacticalPowers(toInt(eTacticalPowers::place_cohort_1) + cohort);
    return isPlacement(power) ? power : eTacticalPowers::none;
}
/// Returns the cohort that a power places; none for other powers.
constexpr std::optional<int> getPlacedCohort(eTacticalPowers power)
{
    if (!isPlacement(power)) return {};
    return toInt(power) - toInt(eTacticalPowers::place_cohort_1);
}

struct TacticalPowerEffect {
    int ticks = 0;
    float value = 0;  // damage, factor or hit points, depending on the power
};
TacticalPowerEffect getTacticalPowerEffect(eTacticalPowers power, int level);
/// Returns seconds and value at a research level.
std::pair<double, double> getTacticalPowerLevel(Researches research, int level);

/// The length of the list of an attacker's research levels. The indexes 1 to 13 are troops, see
/// convertSBattleTroopsTypeToBasicTypes(), and those from 14 on powers.
constexpr size_t kAttackerResearches = 20;
/// The index of a power's level in this list; 0 for other values.
size_t getTacticalPowerResearchIndex(eTacticalPowers power);
bool isTacticalPowerResearchAvailable(std::span<const int32_t> attackerTroopResearches, eTacticalPowers power);

/// The radius of an effect in cells.
float GetFlyTypeRadius(eFlyType flyType);
eFlyType ConvertTacticalPowerToFlyType(eTacticalPowers power);
/// Returns the power that an effect or its mark belongs to; none for other objects.
eTacticalPowers ConvertFlyTypeToTacticalPower(eFlyType flyType);

// Unused part of the agreed interface:

/// placementOf() for the cohorts that a player can place.
constexpr eTacticalPowers GetPowerTypeFromCohortID(int cohortID)
{
    constexpr int kNumCohorts = 16;
    return cohortID < kNumCohorts ? placementOf(cohortID) : eTacticalPowers::none;
}
TacticalPowerCategories GetTacticalPowerCategoryFromTacticalPower(eTacticalPowers power);
Researches GetTacticalPowerResearchFromTacticalPower(eTacticalPowers power);
