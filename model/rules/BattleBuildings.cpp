/*
 * Answers questions about a fort's buildings from two rule tables, one looked up by building and
 * one by level, and from two lists of fort points by research level. The hit points of the
 * different buildings stand side by side in a level's row, so getBuildingHPs() picks a column by
 * type. getDisplayResearchValue() joins these values with the missile damage of the shooters.
 */
#include "model/rules/BattleBuildings.h"

#include "model/rules/RuleTables.h"
#include "model/rules/Shooters.h"

namespace {

// clang-format off
RULE_ROW(BattleBuildingRules,
    (eBuildings, building), (int, size, 1), (eShooterType, shooter), (bool, canBeSabotaged, true), (bool, siegeEngine))

RULE_ROW(BattleBuildingLevel,
    (int, level), (float, towerHitPoints), (float, firetowerHitPoints), (float, tower3HitPoints), (float, wall1HitPoints),
    (float, firepotHitPoints), (float, caltropsHitPoints), (float, scorpioHitPoints), (float, onagerHitPoints),
    (float, ballistaHitPoints), (float, caltropsSlowSeconds), (float, firepotDamage), (float, caltropsDamage))
// clang-format on

const RuleTable<BattleBuildingRules> kBuildings("battle-buildings");
// A new kind of building with hit points needs a column in this table and a case in
// getBuildingHPs(); without the case it has 0.
const RuleTable<BattleBuildingLevel> kLevels("battle-building-levels");
const RuleList kCityPoints("fortificationPointsResearchValues");
const RuleList kLegionPoints("legionFortificationPointsResearchValues");

}

std::string_view getBuildingName(eBuildings type, eRace race)
{
    // Every race but the Roman one shares the second set of names.
    const bool isRoman = race == eRace::Roman;
    switch (type) {
    case eBuildings::tower: return isRoman ? "RomanTower" : "EnemyTower";
    case eBuildings::firetower: return isRoman ? "RomanFireTower" : "FireTower";  // its pictures have no "Enemy"
    case eBuildings::wall1: return isRoman ? "RomanWall" : "EnemyWall";
    case eBuildings::firepot: return isRoman ? "RomanFirepot" : "EnemyFirepot";
    case eBuildings::caltrops: return isRoman ? "RomanCaltrops" : "EnemyCaltrops";
    case eBuildings::scorpio: return isRoman ? "RomanScorpio" : "EnemyScorpio";
    case eBuildings::onager: return isRoman ? "RomanOnager" : "EnemyOnager";
    case eBuildings::ballista: return isRoman ? "RomanBallista" : "EnemyBallista";
    default: return "";
    }
}

int getBuildingSize(eBuildings type) { return kBuildings.rowOf(type).size; }

bool isSiegeEngine(eBuildings type) { return kBuildings.rowOf(type).siegeEngine; }

// Goes by the order of the enum, so the fort's buildings have to stay together between tower and
// ballista.
bool isBattleBuilding(int type) { return isBetween(eBuildings(type), eBuildings::tower, eBuildings::ballista); }

eBuildings battleBuildingOf(uint8_t type)
{
    // The two numberings are told apart by size. If tower were 20 and ballista 28, the numbers 0
    // to 8 would count from the tower, so 3 becomes 23, while 23 is already a number of eBuildings
    // and stays. This needs a tower number greater than the distance from tower to ballista;
    // otherwise the two ranges would overlap.
    constexpr int kTower = toInt(eBuildings::tower);
    const bool isCountedFromTower = type <= toInt(eBuildings::ballista) - kTower;
    return eBuildings(isCountedFromTower ? kTower + type : type);
}

bool CanBattleBuildingTypeBeSabotaged(eBuildings type) { return kBuildings.rowOf(type).canBeSabotaged; }

eShooterType GetShooterTypeFromBuildingType(eBuildings type) { return kBuildings.rowOf(type).shooter; }

float getBuildingHPs(eBuildings type, int level)
{
    // The row is fetched before the type is looked at, so the level has to be a valid one even for
    // a type that ends up with 0.
    const BattleBuildingLevel& row = kLevels[level];
    switch (type) {
    case eBuildings::tower: return row.towerHitPoints;
    case eBuildings::firetower: return row.firetowerHitPoints;
    case eBuildings::tower3: return row.tower3HitPoints;
    case eBuildings::wall1: return row.wall1HitPoints;
    case eBuildings::firepot: return row.firepotHitPoints;
    case eBuildings::caltrops: return row.caltropsHitPoints;
    case eBuildings::scorpio: return row.scorpioHitPoints;
    case eBuildings::onager: return row.onagerHitPoints;
    case eBuildings::ballista: return row.ballistaHitPoints;
    default: return 0;
    }
}

float getFirepotDamage(int level) { return kLevels[level].firepotDamage; }

float getCaltropsDamage(int level) { return kLevels[level].caltropsDamage; }

float getCaltropsSlowSeconds(int level) { return kLevels[level].caltropsSlowSeconds; }

float GetNonShooterBuildingRange(eBuildings type, float range)
{
    // The traps ignore the caller's range: with a `range` of 6, a firepot gives 3.5, caltrops give
    // 2 and a scorpio gives 6.
    if (type == eBuildings::firepot) return kFireRadius;
    return type == eBuildings::caltrops ? kCaltropsRadius : range;
}

int getFortificationPointsFromResearch(int researchLevel) { return int(kCityPoints[researchLevel]); }

int getLegionFortificationPointsFromResearch(int researchLevel) { return int(kLegionPoints[researchLevel]); }

int getDisplayResearchValue(Researches research, int level)
{
    // The meaning of the number depends on the research: hit points for walls, damage for the two
    // traps, missile damage for the shooters. The casts cut off fractions, so 12.9 is shown as 12.
    switch (research) {
    case Researches::Fortification_Walls: return int(getBuildingHPs(eBuildings::wall1, level));
    case Researches::Fortification_Firepots: return int(getFirepotDamage(level));
    // The research calls them stake traps, the buildings caltrops.
    case Researches::Fortification_Stake_Traps: return int(getCaltropsDamage(level));
    case Researches::Fortification_Towers: return getMissileDamageResearchValue(eShooterType::towerArrow, level);
    case Researches::Fortification_FireTowers:
        return getMissileDamageResearchValue(eShooterType::fireTowerArrow, level);
    case Researches::Fortification_Scorpio: return getMissileDamageResearchValue(eShooterType::scorpianBolt, level);
    case Researches::Fortification_Onager: return getMissileDamageResearchValue(eShooterType::onagerRock, level);
    case Researches::Fortification_Ballista: return getMissileDamageResearchValue(eShooterType::ballistaBolt, level);
    default: return 0;
    }
}
