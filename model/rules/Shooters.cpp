#include "model/rules/Shooters.h"

#include "model/rules/Troops.h"

namespace {

RULE_ROW(ShooterLevel, (int, level), (int, arrowBeforeFixup), (int, javalinToBuildings), (int, archerAmmunition))

const RuleTable<ShooterRules> kShooters("shooters");
// Both read the same file. A column named after a type of shooter holds the damage of its missile.
const RuleTable<ShooterLevel> kLevels("shooter-levels");
const RuleGrid<eShooterType> kDamage("shooter-levels");

}

const ShooterRules& getShooterRules(eShooterType type) { return kShooters.rowOf(type); }

/// Archers on the defender's buildings have one cell more range.
int calculateBuildingShooterRange(eShooterType type, int team)
{
    return getShooterRules(type).rangeCells + (team == battle::kDefender && type == eShooterType::arrow);
}

int calculateTroopShooterRange(eShooterType type) { return getShooterRules(type).rangeCells; }

float CalcRangeForClient(eTroopType type, int team)
{
    return float(calculateTroopShooterRange(GetShooterTypeFromTroopType(type, team)));
}

int CalculateShooterMissileDamage(eShooterType type, int level, bool FIXUP_ArcherDamage)
{
    // Worlds and recordings from before the fixup keep the former damage of arrows.
    if (type == eShooterType::arrow && !FIXUP_ArcherDamage) return kLevels[level].arrowBeforeFixup;
    return kDamage(level, type);
}

int getJavelinBuildingDamage(int level) { return kLevels[level].javalinToBuildings; }

int getAmmunition(eShooterType type, int level, int team)
{
    const bool isAttackingArcher = type == eShooterType::arrow && team == battle::kAttacker;
    return isAttackingArcher ? kLevels[level].archerAmmunition : getShooterRules(type).ammunition;
}

int getMissileDamageResearchValue(eShooterType type, int researchLevel)
{
    return CalculateShooterMissileDamage(type, researchLevel);
}

float calculateTroopShooterDPS(eShooterType type, int level)
{
    constexpr int kAimingTicks = 43;  // from the end of reloading to the shot, as in a battle
    const int ticksPerShot = getShooterRules(type).reloadTicks + kAimingTicks;
    return battle::kTicksPerSecond * float(CalculateShooterMissileDamage(type, level)) / float(ticksPerShot);
}

/// Keep the order of operations: 60 / 50 × 28 is 33.600002.
float CalculateShooterDPS(eShooterType type, int level)
{
    const int reloadTicks = getShooterRules(type).reloadTicks;
    if (reloadTicks == 0) return 0;
    return battle::kTicksPerSecond / float(reloadTicks) * float(CalculateShooterMissileDamage(type, level));
}
