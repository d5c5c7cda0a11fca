/*
 * Answers what a type of troop is and how strong it is at a level. The data comes from three
 * tables: one row per troop, one row per level with its uplifts, and a grid for the city watch.
 * getEntityParameters() joins the first two into the values for a battle, and the functions for
 * hit points and band strength build on it; many others read a single column. Some rules also
 * depend on the order of the values in eTroopType, so a new troop must be inserted at the right
 * place there.
 */
#include "model/rules/Troops.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/rules/RuleTables.h"

namespace {

// clang-format off
RULE_ROW(TroopRules,
    (eTroopType, troop),
    (std::string, pictureName),
    (eEntType, entity),
    (eTroopType, basicTroop, eTroopType::romanRabble),
    (eBuildings, formation),  // eBuildings also lists the shapes of formations
    (eCategory, deployedWith),
    (eShooterType, shooterAttacking),
    (eShooterType, shooterDefending),
    (float, speed), (float, acceleration), (float, hitPoints), (float, damage),
    (float, damageToCaptains), (float, damageToLightInfantry), (float, damageToMediumInfantry),
    (float, damageToHeavyInfantry), (float, damageToCavalry), (float, damageToSappers), (float, damageToMissileTroops),
    (float, impactBonus), (float, chargeBonus), (float, damageToBuildings), (float, damageToEngines),
    (float, harmByEngines), (float, harmByMissiles), (float, harmByFirepots), (float, harmByCaltrops),
    (float, harmByArrowVolleys),
    (int, strengthBand),
    (eCategory, category),
    (float, coin))

RULE_ROW(TroopLevel,
    (int, level), (int, hitPointsPercent), (int, damagePercent), (int, buildingDamagePercent), (float, knifemanDamage),
    (float, coinFactor))
// clang-format on

const RuleTable<TroopRules> kTroops("troops");
// The percentages come on top of a troop's own value: 0 leaves it unchanged, and 20 turns 100 hit
// points into 120. coinFactor is a plain factor instead.
const RuleTable<TroopLevel> kTroopLevels("troop-levels");
const RuleGrid<eTroopType> kCityWatch("city-watch");  // the level of each troop, by strength; 0 = not in the watch

/// Keep the order of operations: another one rounds differently and changes battles.
float uplifted(float value, int percent) { return value + (value * float(percent)) / 100.0f; }

}

// An unknown category gives 1, which leaves the damage as it is. The switch has no default, so
// that a compiler can warn when a new category lacks a case.
float SEntityParameters::getDamageMultiplierFromTargetCategory(eCategory targetCat) const
{
    switch (targetCat) {
    case eCategory::Captain: return damageMultiplier_Captain;
    case eCategory::LightInf: return damageMultiplier_LightInf;
    case eCategory::MedInf: return damageMultiplier_MedInf;
    case eCategory::HeavyInf: return damageMultiplier_HeavyInf;
    case eCategory::Cavalry: return damageMultiplier_Cavalry;
    case eCategory::Sapper: return damageMultiplier_Sapper;
    case eCategory::Missile: return damageMultiplier_Missile;
    case eCategory::Unknown: break;
    }
    return 1;
}

// Empty for a type without a row, which callers must check. Only hit points, damage and the damage
// to buildings and engines grow with the level, the last two by the same percentage; the other
// values are those of the troop at any level.
std::optional<SEntityParameters> getEntityParameters(eTroopType type, int level)
{
    const TroopRules* rules = kTroops.find(type);
    if (!rules) return {};
    const TroopLevel& uplift = kTroopLevels[level];
    // The fields must stay in the order in which the struct declares them, or this doesn't
    // compile. A field left out here would silently keep its default.
    return SEntityParameters{
        .maxSpeed = rules->speed,
        .acceleration = rules->acceleration,
        .maxHPs = uplifted(rules->hitPoints, uplift.hitPointsPercent),
        .damage = uplifted(rules->damage, uplift.damagePercent),
        .damageMultiplier_Captain = rules->damageToCaptains,
        .damageMultiplier_LightInf = rules->damageToLightInfantry,
        .damageMultiplier_MedInf = rules->damageToMediumInfantry,
        .damageMultiplier_HeavyInf = rules->damageToHeavyInfantry,
        .damageMultiplier_Cavalry = rules->damageToCavalry,
        .damageMultiplier_Sapper = rules->damageToSappers,
        .damageMultiplier_Missile = rules->damageToMissileTroops,
        .impactBonus = rules->impactBonus,
        .chargeBonus = rules->chargeBonus,
        .buildingDamage = uplifted(rules->damageToBuildings, uplift.buildingDamagePercent),
        .OBSDamage = uplifted(rules->damageToEngines, uplift.buildingDamagePercent),
        .OBSMultiplier = rules->harmByEngines,
        .IncomingMissileMultiplier = rules->harmByMissiles,
        .firepotMultiplier = rules->harmByFirepots,
        .caltropMultiplier = rules->harmByCaltrops,
        .arrowVolleyMultipier = rules->harmByArrowVolleys,
        .bandStrength = rules->strengthBand,
        .damageCategory = rules->category,
    };
}

// A type without a row has 0 hit points.
float getMaxHPS(eTroopType type, int level)
{
    const auto parameters = getEntityParameters(type, level);
    return parameters ? parameters->maxHPs : 0;
}

// This is the uplift of damage alone; hit points and damage to buildings have percentages of their
// own.
int getTroopLevelPercentUplift(int level) { return kTroopLevels[level].damagePercent; }

std::string_view getTroopName(eTroopType type) { return kTroops.rowOf(type).pictureName; }

eEntType GetEntyTypeFromTroopType(eTroopType type) { return kTroops.rowOf(type).entity; }

bool isTroopTypeACaptain(eTroopType type) { return GetEntyTypeFromTroopType(type) == eEntType::Captain; }

eCategory getTroopDeployCategory(eTroopType type) { return kTroops.rowOf(type).deployedWith; }

// Several troops can share one basic troop, so the result can't be turned back into the original
// type.
eTroopType convertSBattleTroopsTypeToBasicTypes(eTroopType type) { return kTroops.rowOf(type).basicTroop; }

// A team other than kDefender counts as attacking.
eShooterType GetShooterTypeFromTroopType(eTroopType type, int team)
{
    return team == battle::kDefender ? kTroops.rowOf(type).shooterDefending : kTroops.rowOf(type).shooterAttacking;
}

// Values from germanicRabble on count as barbarian. A type needs a row and must belong to the side
// that attacks: a Roman troop passes only with `barbsAttacking` false.
bool isValidPlayerAttackTroopType(eTroopType type, bool barbsAttacking)
{
    const bool isBarbarian = type >= eTroopType::germanicRabble;
    return kTroops.find(type) && isBarbarian == barbsAttacking;
}

// Each race begins with its chief and reaches up to the chief of the next one, so the comparisons
// must stay in rising order. Values from `end` on have no race.
eRace getRace(eTroopType type)
{
    if (type < eTroopType::germanicChief) return eRace::Roman;
    if (type < eTroopType::pictishChief) return eRace::Germanic;
    if (type < eTroopType::italianPiratesChief) return eRace::Picts;
    return type < eTroopType::end ? eRace::ItalianPirates : eRace::undefined;
}

eBuildings getRomanUnitBuildings(eTroopType type) { return kTroops.rowOf(type).formation; }

// Shapes other than unit4x1 stand for a single figure. Attackers form a row of 4 by 1 and
// defenders a block of 2 by 2; both must hold the same 4 troops, because getFormationNumTroops()
// asks only for the attackers' size.
FormationSize getFormationSize(eTroopType type, bool asDefenders)
{
    const bool standsAlone = getRomanUnitBuildings(type) != eBuildings::unit4x1;
    if (standsAlone) return {1, 1, 1};
    return asDefenders ? FormationSize{2, 2, 4} : FormationSize{4, 1, 4};
}

int getFormationNumTroops(eTroopType type)
{
    return getFormationSize(type, /*asDefenders=*/false).troops;  // the number is the same for defenders
}

// The levels are indexed by troop type. A troop of 8 coins at a level with the factor 1.5 costs
// 12.
float getTroopCoinCost(eTroopType type, std::span<const int32_t> troopResearchLevels)
{
    return kTroops.rowOf(type).coin * kTroopLevels[valueAt(troopResearchLevels, type)].coinFactor;
}

// Picks one melee and one missile troop with their levels. If the grid has 0 for romanRabble and 3
// for romanLightInf at this strength, the watch gets light infantry of level 3.
CityWatchTroops getCityWatchTroops(int strength)
{
    // The order of the list is the order of preference. If none of the types is in the watch, the
    // first one is returned, and its level in the result is then 0.
    const auto firstOf = [&](std::initializer_list<eTroopType> types) {
        const auto* available = findWhere(types, [&](eTroopType type) { return kCityWatch(strength, type) > 0; });
        return available ? *available : *types.begin();
    };
    const eTroopType melee = firstOf({eTroopType::romanRabble, eTroopType::romanLightInf, eTroopType::romanlegionary});
    const eTroopType missile = firstOf({eTroopType::romanArcher, eTroopType::romanVelite});
    return {melee, kCityWatch(strength, melee), missile, kCityWatch(strength, missile)};
}

float getKnifemanDamage(int level) { return kTroopLevels[level].knifemanDamage; }

// Unused part of the agreed interface:

bool isChiefType(eTroopType type) { return getRomanUnitBuildings(type) == eBuildings::unitChief; }

// Adds a tenth per level, independent of the percentages in the table: level 5 with a band
// strength of 4 gives 1.5 * 4 = 6. A type without a row gives 0.
float getBandStrength(eTroopType type, int level)
{
    const auto parameters = getEntityParameters(type, level);
    return parameters ? (float(level) / 10.0f + 1.0f) * float(parameters->bandStrength) : 0;
}

// Only the Roman and the Germanic type count here and in isLightInf(); types of the other races
// give false.
bool isRabble(eTroopType type) { return type == eTroopType::romanRabble || type == eTroopType::germanicRabble; }
bool isLightInf(eTroopType type) { return type == eTroopType::romanLightInf || type == eTroopType::germanicLightInf; }
