#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/RuleTables.h"

/// The weapons with which troops and buildings shoot.
// clang-format off
RULE_ROW(ShooterRules,
    (eShooterType, shooter),
    (int, reloadTicks),            // of 1/60 s
    (int, rangeCells),
    (int, buildingMinRangeCells),  // when a building shoots
    (int, troopMinRangeCells),     // when a troop shoots
    (float, launchHeight),         // above the shooter's ground
    (float, aimHeight),            // above the target's ground
    (float, splashRadiusCells),    // 0 = hits only the target
    (int, ammunition),             // 999 and more = unlimited
    (eFlyType, missile))
// clang-format on

/// All fields are 0 for Undefined.
const ShooterRules& getShooterRules(eShooterType type);

/// The range in cells. Team 1 attacks, team 2 defends.
int calculateBuildingShooterRange(eShooterType type, int team);
int calculateTroopShooterRange(eShooterType type);
/// The range that players see in the description of a troop; 0 for troops that only fight hand to hand.
float CalcRangeForClient(eTroopType type, int team);
/// Without FIXUP_ArcherDamage archers of higher levels have their former, lower damage.
int CalculateShooterMissileDamage(eShooterType type, int level = 0, bool FIXUP_ArcherDamage = true);
int getJavelinBuildingDamage(int level);
/// The number of shots. It grows with the level of attacking archers.
int getAmmunition(eShooterType type, int level, int team);
int getMissileDamageResearchValue(eShooterType type, int researchLevel);
/// Damage per second of a troop that shoots or throws. Unlike a building, it takes aim before each shot.
float calculateTroopShooterDPS(eShooterType type, int level);

// Unused part of the agreed interface:

/// Damage per second of a building.
float CalculateShooterDPS(eShooterType type, int level = 0);
