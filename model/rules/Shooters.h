#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/RuleTables.h"

/// What troops and buildings shoot with.
// clang-format off
RULE_ROW(ShooterRules,
    (eShooterType, shooter),
    (int, reloadTicks),            // of 1/60 s
    (int, rangeCells),
    (int, buildingMinRangeCells),
    (int, troopMinRangeCells),
    (float, launchHeight),         // above the ground of the shooter
    (float, aimHeight),            // above that of the target
    (float, splashRadiusCells),    // 0 = hits only its target
    (int, ammunition),             // from 999 on never used up
    (eFlyType, missile))
// clang-format on

/// All 0 for Undefined.
const ShooterRules& getShooterRules(eShooterType type);

int calculateBuildingShooterRange(eShooterType type, int team);
int calculateTroopShooterRange(eShooterType type);
/// The range that a troop card shows; 0 for troops that fight hand to hand.
float CalcRangeForClient(eTroopType type, int team);
/// Before FIXUP_ArcherDamage archers of higher levels did less.
int CalculateShooterMissileDamage(eShooterType type, int level = 0, bool FIXUP_ArcherDamage = true);
int getJavelinBuildingDamage(int level);
/// Shots of an attacking archer.
int getArcherAmmunition(int level);
int getMissileDamageResearchValue(eShooterType type, int researchLevel);
/// Damage a second.
float CalculateShooterDPS(eShooterType type, int level = 0);
