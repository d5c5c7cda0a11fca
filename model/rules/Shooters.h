#pragma once

#include "model/rules/BattleEnums.h"

/// What troops and buildings shoot with. Ranges in cells, times in ticks of 1/60 s.
struct ShooterRules {
    int reloadTicks = 0;
    int range = 0;
    int buildingMinRange = 0;
    int troopMinRange = 0;
    float launchHeight = 0;  // above the ground of the shooter
    float aimHeight = 0;     // above that of the target
    float splashRadius = 0;  // 0 = hits only its target
    int ammunition = 0;      // from 999 on never used up
    eFlyType missile = eFlyType::Undefined;
};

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
