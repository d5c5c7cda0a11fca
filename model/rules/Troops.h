#pragma once

#include "model/rules/BattleEnums.h"

#include <optional>
#include <span>

/// What a troop can do at its level: speeds in cells a tick, damage a blow or shot, factors on the harm that it takes.
struct SEntityParameters {
    int rotationSpeed = 10;  // degrees a tick
    float maxSpeed = 0;
    float acceleration = 0;
    float maxHPs = 0;
    float damage = 0;
    float damageMultiplier_Captain = 0;
    float damageMultiplier_LightInf = 0;
    float damageMultiplier_MedInf = 0;
    float damageMultiplier_HeavyInf = 0;
    float damageMultiplier_Cavalry = 0;
    float damageMultiplier_Sapper = 0;
    float damageMultiplier_Missile = 0;
    float impactBonus = 0;     // factor on the first blows; 0 = none
    float chargeBonus = 0;     // of heavy cavalry at full speed
    float buildingDamage = 0;  // 0 = passes buildings by
    float OBSDamage = 0;       // to siege engines
    float OBSMultiplier = 0;
    float IncomingMissileMultiplier = 0;
    float firepotMultiplier = 0;
    float caltropMultiplier = 0;
    float arrowVolleyMultipier = 0;
    int bandStrength = 0;
    eCategory damageCategory = eCategory::Unknown;

    float getDamageMultiplierFromTargetCategory(eCategory targetCat) const;
};

/// None for a number that is no troop. Levels count from 0 to 50, others as the nearest of these.
std::optional<SEntityParameters> getEntityParameters(eTroopType type, int level);
float getMaxHPS(eTroopType type, int level);
int getTroopLevelPercentUplift(int level);

/// The name of a troop's texts, pictures and animations; Picts have none.
std::string_view getTroopName(eTroopType type);
eEntType GetEntyTypeFromTroopType(eTroopType type);
bool isTroopTypeACaptain(eTroopType type);
constexpr bool isArcher(eTroopType type)
{
    return type == eTroopType::romanArcher || type == eTroopType::germanicArcher;
}
/// The kind of troop whose deploy power moves this one.
eCategory getTroopDeployCategory(eTroopType type);
/// The Roman troop whose research gives this one its level.
eTroopType convertSBattleTroopsTypeToBasicTypes(eTroopType type);
/// What a troop shoots with: infantry and captains throw only while they defend (team 2).
eShooterType GetShooterTypeFromTroopType(eTroopType type, int team);
bool isValidPlayerAttackTroopType(eTroopType type, bool barbsAttacking);
eRace getRace(eTroopType type);

/// The shape in which a troop type stands; Undefined for a number that is no troop.
eBuildings getRomanUnitBuildings(eTroopType type);
bool isChiefType(eTroopType type);

struct FormationSize {
    int width;
    int height;
    int troops;
};
/// Defenders stand in blocks, attackers in rows. 1 × 1 for a number that is no troop.
FormationSize getFormationSize(eTroopType type, bool asDefenders);
int getFormationNumTroops(eTroopType type);

/// Coins for one troop at the owner's research levels, which are listed by troop type.
float getTroopCoinCost(eTroopType type, std::span<const int32_t> troopResearchLevels);

/// Who guards a city that has a watch of some strength (0 to 40), and at which levels.
struct CityWatchTroops {
    eTroopType melee;
    int meleeLevel;
    eTroopType missile;  // none in a weak watch
    int missileLevel;
};
CityWatchTroops getCityWatchTroops(int strength);

/// Damage of a knifeman's one strike on all attackers around him.
float getKnifemanDamage(int level);

// The game doesn't use these yet.

float getBandStrength(eTroopType type, int level);
bool isRabble(eTroopType type);
bool isLightInf(eTroopType type);
