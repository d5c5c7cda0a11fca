#include "model/rules/Troops.h"

#include "model/rules/LevelTables.h"

#include <vector>

namespace {

struct TroopRules {
    std::string_view name;
    eEntType entType = eEntType::Undefined;
    eTroopType basicType = eTroopType::romanRabble;
    eBuildings formation = eBuildings::Undefined;
    eCategory deployCategory = eCategory::Unknown;
    eShooterType shooterAttacking = eShooterType::Undefined;
    eShooterType shooterDefending = eShooterType::Undefined;
    std::optional<SEntityParameters> parameters;  // of level 0
};

SEntityParameters readParameters(const LooseTable& table, size_t row)
{
    const auto value = [&](std::string_view column) { return static_cast<float>(table.number(row, column)); };
    SEntityParameters read;
    read.maxSpeed = value("speed");
    read.acceleration = value("acceleration");
    read.maxHPs = value("hit_points");
    read.damage = value("damage");
    read.damageMultiplier_Captain = value("damage_to_captains");
    read.damageMultiplier_LightInf = value("damage_to_light_infantry");
    read.damageMultiplier_MedInf = value("damage_to_medium_infantry");
    read.damageMultiplier_HeavyInf = value("damage_to_heavy_infantry");
    read.damageMultiplier_Cavalry = value("damage_to_cavalry");
    read.damageMultiplier_Sapper = value("damage_to_sappers");
    read.damageMultiplier_Missile = value("damage_to_missile_troops");
    read.impactBonus = value("impact_bonus");
    read.chargeBonus = value("charge_bonus");
    read.buildingDamage = value("damage_to_buildings");
    read.OBSDamage = value("damage_to_engines");
    read.OBSMultiplier = value("harm_by_engines");
    read.IncomingMissileMultiplier = value("harm_by_missiles");
    read.firepotMultiplier = value("harm_by_firepots");
    read.caltropMultiplier = value("harm_by_caltrops");
    read.arrowVolleyMultipier = value("harm_by_arrow_volleys");
    read.bandStrength = table.whole(row, "strength_band");
    read.damageCategory = table.member<eCategory>(row, "category");
    return read;
}

std::vector<TroopRules> readTroops()
{
    const LooseTable& table = looseTable("power/troops");
    std::vector<TroopRules> troops(toInt(eTroopType::end));
    for (size_t row = 0; row < table.size(); ++row) {
        const auto type = static_cast<size_t>(table.whole(row, "id"));
        if (type >= troops.size()) continue;
        troops[type] = {table.text(row, "picture_name"), table.member<eEntType>(row, "entity"),
                        table.member<eTroopType>(row, "basic_troop"), table.member<eBuildings>(row, "formation"),
                        table.member<eCategory>(row, "deployed_with"),
                        table.member<eShooterType>(row, "shooter_attacking"),
                        table.member<eShooterType>(row, "shooter_defending"), readParameters(table, row)};
    }
    return troops;
}

const TroopRules& troopRules(eTroopType type)
{
    static const std::vector<TroopRules> troops = readTroops();
    static const TroopRules none;
    const auto index = static_cast<size_t>(toInt(type));
    return index < troops.size() ? troops[index] : none;
}

struct TroopLevels {
    const LooseTable& table = looseTable("power/troop-levels");
    LevelTable<int> hitPoints{table, "hit_points_percent"};
    LevelTable<int> damage{table, "damage_percent"};
    LevelTable<int> buildingDamage{table, "building_damage_percent"};
    LevelTable<float> knifemanDamage{table, "knifeman_damage"};
};

const TroopLevels& troopLevels()
{
    static const TroopLevels levels;
    return levels;
}

// The product comes before the division: another order rounds to another battle.
float uplifted(float value, int percent) { return value + (value * static_cast<float>(percent)) / 100.0f; }

}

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

std::optional<SEntityParameters> getEntityParameters(eTroopType type, int level)
{
    std::optional<SEntityParameters> parameters = troopRules(type).parameters;
    if (parameters) {
        const TroopLevels& levels = troopLevels();
        parameters->maxHPs = uplifted(parameters->maxHPs, levels.hitPoints[level]);
        parameters->damage = uplifted(parameters->damage, levels.damage[level]);
        parameters->buildingDamage = uplifted(parameters->buildingDamage, levels.buildingDamage[level]);
        parameters->OBSDamage = uplifted(parameters->OBSDamage, levels.buildingDamage[level]);
    }
    return parameters;
}

float getMaxHPS(eTroopType type, int level)
{
    const auto parameters = getEntityParameters(type, level);
    return parameters ? parameters->maxHPs : 0;
}

float getBandStrength(eTroopType type, int level)
{
    const auto parameters = getEntityParameters(type, 1);
    return parameters ? (static_cast<float>(level) / 10.0f + 1.0f) * static_cast<float>(parameters->bandStrength) : 0;
}

int getTroopLevelPercentUplift(int level) { return troopLevels().damage[level]; }

std::string_view getTroopName(eTroopType type) { return troopRules(type).name; }

eEntType GetEntyTypeFromTroopType(eTroopType type) { return troopRules(type).entType; }

bool isTroopTypeACaptain(eTroopType type) { return GetEntyTypeFromTroopType(type) == eEntType::Captain; }

eCategory getTroopDeployCategory(eTroopType type) { return troopRules(type).deployCategory; }

eTroopType convertSBattleTroopsTypeToBasicTypes(eTroopType type) { return troopRules(type).basicType; }

eShooterType GetShooterTypeFromTroopType(eTroopType type, int team)
{
    return team == 2 ? troopRules(type).shooterDefending : troopRules(type).shooterAttacking;
}

bool isRabble(eTroopType type) { return type == eTroopType::romanRabble || type == eTroopType::germanicRabble; }

bool isLightInf(eTroopType type) { return type == eTroopType::romanLightInf || type == eTroopType::germanicLightInf; }

bool isValidPlayerAttackTroopType(eTroopType type, bool barbsAttacking)
{
    return troopRules(type).parameters && (type >= eTroopType::germanicRabble) == barbsAttacking;
}

// Germanic troops below their chief count as Roman; the pictures of old reports rely on it.
eRace getRace(eTroopType type)
{
    if (type < eTroopType::germanicChief) return eRace::Roman;
    if (type < eTroopType::pictishChief) return eRace::Germanic;
    if (type < eTroopType::italianPiratesChief) return eRace::Picts;
    return type < eTroopType::end ? eRace::ItalianPirates : eRace::undefined;
}

eBuildings getRomanUnitBuildings(eTroopType type) { return troopRules(type).formation; }

bool isChiefType(eTroopType type) { return getRomanUnitBuildings(type) == eBuildings::unitChief; }

FormationSize getFormationSize(eTroopType type, bool asDefenders)
{
    if (getRomanUnitBuildings(type) != eBuildings::unit4x1) return {1, 1, 1};
    return asDefenders ? FormationSize{2, 2, 4} : FormationSize{4, 1, 4};
}

int getFormationNumTroops(eTroopType type) { return getFormationSize(type, false).troops; }

float getKnifemanDamage(int level) { return troopLevels().knifemanDamage[level]; }
