#pragma once

#include "model/rules/BattleEnums.h"

#include <optional>
#include <span>

/// The abilities of a troop at its level: speeds in cells per tick, damage per blow or shot.
struct SEntityParameters {
    int rotationSpeed = 10;  // degrees per tick
    float maxSpeed = 0;
    float acceleration = 0;
    float maxHPs = 0;
    float damage = 0;
    // Factors for the damage to targets of each category.
    float damageMultiplier_Captain = 0;
    float damageMultiplier_LightInf = 0;
    float damageMultiplier_MedInf = 0;
    float damageMultiplier_HeavyInf = 0;
    float damageMultiplier_Cavalry = 0;
    float damageMultiplier_Sapper = 0;
    float damageMultiplier_Missile = 0;
    float impactBonus = 0;     // factor for the first blows; 0 = none
    float chargeBonus = 0;     // factor for the charge of heavy cavalry; 0 = none
    float buildingDamage = 0;  // 0 = ignores buildings
    float OBSDamage = 0;       // to siege engines
    // Factors for the damage that the troop itself takes.
    float OBSMultiplier = 0;  // from siege engines
    float IncomingMissileMultiplier = 0;
    float firepotMultiplier = 0;
    float caltropMultiplier = 0;
    float arrowVolleyMultipier = 0;
    int bandStrength = 0;  // from 1 (weak) to 3 (strong); only getBandStrength() uses it
    eCategory damageCategory = eCategory::Unknown;

    float getDamageMultiplierFromTargetCategory(eCategory targetCat) const;
};

/// Returns nothing for a number that is no troop. Levels are clamped to 0 … 50.
std::optional<SEntityParameters> getEntityParameters(eTroopType type, int level);
float getMaxHPS(eTroopType type, int level);
/// The damage that a level adds, in percent.
int getTroopLevelPercentUplift(int level);

/// The stem of the names of a troop's texts, pictures and animations. Picts have none.
std::string_view getTroopName(eTroopType type);
/// How long a cohort keeps its shields raised against missiles; 0 = it has none.
constexpr int getShieldSeconds(eTroopType type)
{
    if (type == eTroopType::romanLightInf) return 16;
    return type == eTroopType::romanlegionary ? 40 : 0;
}
constexpr bool isMounted(eTroopType type)
{
    return type == eTroopType::romanLightCav || type == eTroopType::romanHeavyCav;
}
eEntType GetEntyTypeFromTroopType(eTroopType type);
bool isTroopTypeACaptain(eTroopType type);
constexpr bool isArcher(eTroopType type)
{
    return type == eTroopType::romanArcher || type == eTroopType::germanicArcher;
}
/// The category of troops that this one is deployed with.
eCategory getTroopDeployCategory(eTroopType type);
/// The Roman troop whose research determines this troop's level.
eTroopType convertSBattleTroopsTypeToBasicTypes(eTroopType type);
/// The weapon that a troop shoots with, or Undefined. Some infantry and captains have a weapon to throw only when they
/// defend.
eShooterType GetShooterTypeFromTroopType(eTroopType type, int team);
/// Returns whether a troop can belong to the attackers: barbarians if `barbsAttacking`, else Romans.
bool isValidPlayerAttackTroopType(eTroopType type, bool barbsAttacking);
/// Of the Germanic troops only the chief counts as Germanic, the others as Roman. Stored reports contain the result.
eRace getRace(eTroopType type);

/// The shape of a troop's formation, which eBuildings lists as well; Undefined for a number that is no troop.
eBuildings getRomanUnitBuildings(eTroopType type);

struct FormationSize {
    int width;
    int height;
    int troops;
};
/// Defenders stand in blocks, attackers in rows, captains alone. Returns 1 × 1 for a number that is no troop.
FormationSize getFormationSize(eTroopType type, bool asDefenders);
int getFormationNumTroops(eTroopType type);

/// The price of one troop in coins. The levels are listed by troop type.
float getTroopCoinCost(eTroopType type, std::span<const int32_t> troopResearchLevels);

/// The troops that guard a city.
struct CityWatchTroops {
    eTroopType melee;
    int meleeLevel;
    eTroopType missile;
    int missileLevel;  // 0 = untrained, in a weak watch
};
/// `strength` is that of the city watch; above 40, the troops don't improve.
CityWatchTroops getCityWatchTroops(int strength);

/// The damage of one strike of a knifeman to all attackers nearby.
float getKnifemanDamage(int level);

// Unused part of the agreed interface:

/// isTroopTypeACaptain(), by the shape of the formation.
bool isChiefType(eTroopType type);
float getBandStrength(eTroopType type, int level);
bool isRabble(eTroopType type);
bool isLightInf(eTroopType type);
