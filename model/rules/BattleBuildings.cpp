#include "model/rules/BattleBuildings.h"

#include "model/rules/LevelTables.h"
#include "model/rules/Shooters.h"

#include <vector>

namespace {

struct BattleBuildingRules {
    int size = 1;
    bool sabotage = true;
    bool siegeEngine = false;
    eShooterType shooter = eShooterType::Undefined;
    std::optional<LevelTable<float>> hitPoints;
};

struct BattleBuildingTable {
    BattleBuildingTable()
    {
        const LooseTable& table = looseTable("power/battle-buildings");
        for (size_t row = 0; row < table.size(); ++row) {
            const auto index = static_cast<size_t>(table.whole(row, "id") - toInt(eBuildings::tower));
            if (index >= buildings.size()) continue;
            buildings[index] = {table.whole(row, "size"), table.flag(row, "can_be_sabotaged"),
                                table.flag(row, "siege_engine"), table.member<eShooterType>(row, "shooter"),
                                LevelTable<float>(levels, std::string(table.text(row, "building")) + "_hit_points")};
        }
    }

    const LooseTable& levels = looseTable("power/battle-building-levels");
    std::array<BattleBuildingRules, 9> buildings;
    LevelTable<float> firepotDamage{levels, "firepot_damage"};
    LevelTable<float> caltropsDamage{levels, "caltrops_damage"};
    LevelTable<float> caltropsSlowSeconds{levels, "caltrops_slow_seconds"};
};

const BattleBuildingTable& battleBuildings()
{
    static const BattleBuildingTable table;
    return table;
}

const BattleBuildingRules& rulesOf(eBuildings type)
{
    static const BattleBuildingRules other;
    return isBattleBuilding(toInt(type)) ? battleBuildings().buildings[toInt(type) - toInt(eBuildings::tower)] : other;
}

}

std::string_view getBuildingName(eBuildings type, eRace race)
{
    const bool roman = race == eRace::Roman;
    switch (type) {
    case eBuildings::tower: return roman ? "RomanTower" : "EnemyTower";
    case eBuildings::firetower: return roman ? "RomanFireTower" : "FireTower";  // its pictures have no "Enemy"
    case eBuildings::wall1: return roman ? "RomanWall" : "EnemyWall";
    case eBuildings::firepot: return roman ? "RomanFirepot" : "EnemyFirepot";
    case eBuildings::caltrops: return roman ? "RomanCaltrops" : "EnemyCaltrops";
    case eBuildings::scorpio: return roman ? "RomanScorpio" : "EnemyScorpio";
    case eBuildings::onager: return roman ? "RomanOnager" : "EnemyOnager";
    case eBuildings::ballista: return roman ? "RomanBallista" : "EnemyBallista";
    default: return "";
    }
}

int getBuildingSize(eBuildings type) { return rulesOf(type).size; }

bool isSiegeEngine(eBuildings type) { return rulesOf(type).siegeEngine; }

bool isBattleBuilding(int type) { return type >= toInt(eBuildings::tower) && type <= toInt(eBuildings::ballista); }

eBuildings battleBuildingOf(uint8_t type)
{
    return static_cast<eBuildings>(type <= 8 ? type + toInt(eBuildings::tower) : type);
}

bool CanBattleBuildingTypeBeSabotaged(eBuildings type) { return rulesOf(type).sabotage; }

eShooterType GetShooterTypeFromBuildingType(eBuildings type) { return rulesOf(type).shooter; }

float getBuildingHPs(eBuildings type, int level)
{
    const auto& hitPoints = rulesOf(type).hitPoints;
    return hitPoints ? (*hitPoints)[level] : 0;
}

float getFirepotDamage(int level) { return battleBuildings().firepotDamage[level]; }

float getCaltropsDamage(int level) { return battleBuildings().caltropsDamage[level]; }

float getCaltropsSlowSeconds(int level) { return battleBuildings().caltropsSlowSeconds[level]; }

float GetNonShooterBuildingRange(eBuildings type, float range)
{
    if (type == eBuildings::firepot) return 3.5f;
    return type == eBuildings::caltrops ? 2.0f : range;
}

int getDisplayResearchValue(Researches research, int level)
{
    switch (research) {
    case Researches::Fortification_Walls: return static_cast<int>(getBuildingHPs(eBuildings::wall1, level));
    case Researches::Fortification_Firepots: return static_cast<int>(getFirepotDamage(level));
    case Researches::Fortification_Stake_Traps: return static_cast<int>(getCaltropsDamage(level));
    case Researches::Fortification_Towers: return getMissileDamageResearchValue(eShooterType::towerArrow, level);
    case Researches::Fortification_FireTowers: return getMissileDamageResearchValue(eShooterType::fireTowerArrow, level);
    case Researches::Fortification_Scorpio: return getMissileDamageResearchValue(eShooterType::scorpianBolt, level);
    case Researches::Fortification_Onager: return getMissileDamageResearchValue(eShooterType::onagerRock, level);
    case Researches::Fortification_Ballista: return getMissileDamageResearchValue(eShooterType::ballistaBolt, level);
    default: return 0;
    }
}
