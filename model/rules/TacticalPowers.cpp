/*
 * Answers from three tables what a tactical power costs, how long and how strongly it works, and
 * which flying effect belongs to it. A power leads through its row in kPowers to a research, and
 * that research selects two columns in the row of the level in kLevels. The same research, as an
 * index into a player's list, decides whether the power is available.
 */
#include "model/rules/TacticalPowers.h"

#include "base/ValueAt.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Troops.h"

#include <algorithm>

namespace {

// clang-format off
RULE_ROW(PowerRules,
    (eTacticalPowers, power), (TacticalPowerCategories, category), (Researches, research), (int, tacticalPoints),
    (double, extraSeconds),    // added to the duration, the same at all research levels
    (eFlyType, effect),
    (eFlyType, shownEffect))   // marks the target of a volley

RULE_ROW(PowerLevel,
    (int, level), (double, deploySeconds),
    (double, deployHeal),  // a deploy power also heals the troops around its marker
    (double, arrowSeconds), (double, arrowDamage), (double, catapultSeconds), (double, catapultDamage),
    (double, rallySeconds), (double, rallyFactor), (double, healSeconds), (double, healPoints),
    (double, sabotageSeconds))

RULE_ROW(EffectRules, (eFlyType, effect), (float, radiusCells, 1))
// clang-format on

const RuleTable<PowerRules> kPowers("tactical-powers");
// The columns belong to researches, not to powers, so powers with the same research share these
// values and can differ only in their own extraSeconds.
const RuleTable<PowerLevel> kLevels("tactical-power-levels");
const RuleTable<EffectRules> kEffects("effects");

}

int getTacticalPowerCost(eTacticalPowers power) { return kPowers.rowOf(power).tacticalPoints; }

bool isDeployPower(eTacticalPowers power) { return kPowers.rowOf(power).category == TacticalPowerCategories::deploy; }

eTacticalPowers getPowerTypeFromTroopType(eTroopType troopType)
{
    // Troops of any category not named here are deployed with the infantry power.
    switch (getTroopDeployCategory(troopType)) {
    case eCategory::Cavalry: return eTacticalPowers::deployCavalry;
    case eCategory::Sapper: return eTacticalPowers::deploySappers;
    case eCategory::Missile: return eTacticalPowers::deployMissile;
    default: return eTacticalPowers::deployInfantry;
    }
}

TacticalPowerEffect getTacticalPowerEffect(eTacticalPowers power, int level)
{
    const PowerRules& rules = kPowers.rowOf(power);
    // The extra seconds are added before the conversion, so the sum is truncated only once: 10
    // seconds and 2 extra give 720 ticks at 60 ticks per second.
    const auto [seconds, value] = getTacticalPowerLevel(rules.research, level);
    // Calculated in double precision and truncated: a rally of 8.2 seconds lasts 491 ticks, not 492.
    return {int((seconds + rules.extraSeconds) * battle::kTicksPerSecond), float(value)};
}

// The first number is a duration in seconds. The meaning of the second depends on the research:
// points of healing, damage or a factor. Sabotage has only a duration, and a research that is not
// tactical gives 0 for both.
std::pair<double, double> getTacticalPowerLevel(Researches research, int level)
{
    const PowerLevel& row = kLevels[level];
    switch (research) {
    case Researches::TacticalPower_Deploy: return {row.deploySeconds, row.deployHeal};
    case Researches::TacticalPower_ArrowVolley: return {row.arrowSeconds, row.arrowDamage};
    case Researches::TacticalPower_CatapultVolley: return {row.catapultSeconds, row.catapultDamage};
    case Researches::TacticalPower_Rally: return {row.rallySeconds, row.rallyFactor};
    case Researches::TacticalPower_Heal: return {row.healSeconds, row.healPoints};
    case Researches::TacticalPower_Sabotage: return {row.sabotageSeconds, 0};
    default: return {};
    }
}

size_t getTacticalPowerResearchIndex(eTacticalPowers power)
{
    // A negative index, for a power without a battle research, becomes 0 instead of wrapping to a
    // huge unsigned number.
    return size_t(std::max(0, GetBattleResearchIndexFromResearch(kPowers.rowOf(power).research)));
}

bool isTacticalPowerResearchAvailable(std::span<const int32_t> attackerTroopResearches, eTacticalPowers power)
{
    const size_t index = getTacticalPowerResearchIndex(power);
    // Index 0 counts as "no research", so it is refused whatever the list holds there. Otherwise
    // any level above 0 makes the power available.
    return index > 0 && valueAt(attackerTroopResearches, index) > 0;
}

float GetFlyTypeRadius(eFlyType flyType) { return kEffects.rowOf(flyType).radiusCells; }

eFlyType ConvertTacticalPowerToFlyType(eTacticalPowers power) { return kPowers.rowOf(power).effect; }

eTacticalPowers ConvertFlyTypeToTacticalPower(eFlyType flyType)
{
    // Undefined must be kept out, or it would match the first row that leaves one of its effects
    // undefined. The marker of a volley leads to its power just as the effect itself does, and if
    // powers share an effect, the first row wins.
    if (flyType != eFlyType::Undefined)
        for (const PowerRules& rules : kPowers.rows())
            if (rules.effect == flyType || rules.shownEffect == flyType) return rules.power;
    return eTacticalPowers::none;
}

// Unused part of the agreed interface:

TacticalPowerCategories GetTacticalPowerCategoryFromTacticalPower(eTacticalPowers power)
{
    return kPowers.rowOf(power).category;
}

// The result is the key that getTacticalPowerLevel() expects.
Researches GetTacticalPowerResearchFromTacticalPower(eTacticalPowers power) { return kPowers.rowOf(power).research; }
