/*
 * Compares the rules of battles with known numbers: strength, classes and cost of troops, hit
 * points of defences, damage of shooters, tactical powers, the filling of formations and the
 * strength of invasions. The tests call the rule functions directly with levels and lists of their
 * own and share no state. Several inputs lie outside of the valid range on purpose, since callers
 * rely on a harmless answer there.
 */
#include "model/rules/BattleBuildings.h"
#include "model/rules/Invasions.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/Shooters.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"

#include <gmock/gmock.h>

using enum eTroopType;

namespace {

TEST(Troops, getStrongerWithTheLevel)
{
    const auto legionary = getEntityParameters(romanlegionary, 2);
    ASSERT_TRUE(legionary);
    EXPECT_EQ(legionary->maxHPs, 468);
    // A float holds 0.75 exactly, so it can be compared for equality; 0.182 below needs a
    // tolerance.
    EXPECT_EQ(legionary->damage, 0.75f);
    EXPECT_FLOAT_EQ(legionary->buildingDamage, 0.182f);
    EXPECT_EQ(legionary->damageCategory, eCategory::HeavyInf);
    EXPECT_EQ(getEntityParameters(romanHeavyCav, 1)->chargeBonus, 5);
    constexpr eTroopType kNoTroop{7};  // a gap between the types
    // The numbers of the types have gaps, which is why the lookup returns an optional that callers
    // have to test.
    EXPECT_FALSE(getEntityParameters(kNoTroop, 1));
    EXPECT_EQ(getBandStrength(romanlegionary, 20), 9);
    // A level below the range adds nothing instead of taking strength away.
    EXPECT_EQ(getTroopLevelPercentUplift(-3), 0);
    EXPECT_EQ(getTroopLevelPercentUplift(80), 1150);
    EXPECT_EQ(getKnifemanDamage(10), 170);
}

TEST(Troops, haveClassesForDeploymentAndCombat)
{
    EXPECT_EQ(getTroopDeployCategory(romanVelite), eCategory::Missile);  // although it fights as medium infantry
    EXPECT_EQ(getEntityParameters(romanVelite, 1)->damageCategory, eCategory::MedInf);
    EXPECT_EQ(convertSBattleTroopsTypeToBasicTypes(italianPiratesHeavy), romanlegionary);
    constexpr eTroopType kNoTroop{44};  // after the last type
    EXPECT_EQ(convertSBattleTroopsTypeToBasicTypes(kNoTroop), romanRabble);
    // The side matters: Germanic rabble throw rocks as defenders but have no shooter type as
    // attackers.
    EXPECT_EQ(GetShooterTypeFromTroopType(germanicRabble, battle::kDefender), eShooterType::rabbleRock);
    EXPECT_EQ(GetShooterTypeFromTroopType(germanicRabble, battle::kAttacker), eShooterType::Undefined);
    EXPECT_EQ(getTroopName(italianPiratesKnifeman), "PirateKnifeman");
    EXPECT_EQ(getTroopName(eTroopType(-1)), "");
    EXPECT_FALSE(isValidPlayerAttackTroopType(germanicChief, /*barbsAttacking=*/false));
    EXPECT_TRUE(isValidPlayerAttackTroopType(germanicChief, /*barbsAttacking=*/true));
    EXPECT_EQ(getFormationSize(romanLightInf, /*asDefenders=*/true).height, 2);
    EXPECT_EQ(getFormationSize(romanLightInf, /*asDefenders=*/false).width, 4);
    EXPECT_EQ(getFormationNumTroops(romanLegate), 1);
}

TEST(Troops, costMoreWithResearch)
{
    std::vector<int32_t> levels(size_t(romanPreatorian) + 1);  // by troop type; ends before sappers
    levels[size_t(romanlegionary)] = 3;
    levels[size_t(romanLegate)] = 9;
    levels[size_t(romanPreatorian)] = 51;  // above the highest level
    EXPECT_FLOAT_EQ(getTroopCoinCost(romanlegionary, levels), 360);
    EXPECT_FLOAT_EQ(getTroopCoinCost(romanPreatorian, levels), 2950);
    // The list has no entry for sappers. Their cost must be found without reading past its end.
    EXPECT_EQ(getTroopCoinCost(romanSapper, levels), 100);
    // Legates are free, whatever the 9 set above.
    EXPECT_EQ(getTroopCoinCost(romanLegate, levels), 0);
}

TEST(CityWatch, hasItsBestTroopsAtTheHighestStrength)
{
    constexpr int kAboveHighestStrength = 60;
    const CityWatchTroops watch = getCityWatchTroops(kAboveHighestStrength);
    EXPECT_EQ(watch.melee, romanlegionary);
    EXPECT_EQ(watch.missile, romanVelite);
    EXPECT_EQ(watch.missileLevel, 45);
}

TEST(BattleBuildings, haveHitPointsDamageAndNames)
{
    EXPECT_EQ(getBuildingHPs(eBuildings::wall1, 10), 140);
    EXPECT_EQ(getBuildingHPs(eBuildings::wall1, 70), 4000);
    EXPECT_EQ(getDisplayResearchValue(Researches::Fortification_Stake_Traps, 60), 1800);
    EXPECT_EQ(getDisplayResearchValue(Researches::Fortification_Stake_Traps, -3), 0);
    EXPECT_EQ(getBuildingName(eBuildings::firetower, eRace::Germanic), "FireTower");
    EXPECT_EQ(getBuildingName(eBuildings::tower3, eRace::Roman), "");
}

TEST(Shooters, haveDamageAndRange)
{
    EXPECT_EQ(CalculateShooterMissileDamage(eShooterType::arrow, 18), 170);
    // The same arrow at the same level does 170 with the flag, which is the default, and 48
    // without it. A decoded battle report has a flag of the same name.
    EXPECT_EQ(CalculateShooterMissileDamage(eShooterType::arrow, 18, /*FIXUP_ArcherDamage=*/false), 48)
        << "in old battles";
    // EXPECT_EQ wants the very same float, and 33.600002f is the one next above 33.6f. Reordering
    // the multiplications in the calculation can be enough to change the last bit.
    EXPECT_EQ(CalculateShooterDPS(eShooterType::towerArrow, 10), 33.600002f);
    EXPECT_EQ(CalculateShooterDPS(eShooterType::ballistaBolt, 1), 48);
    EXPECT_EQ(calculateBuildingShooterRange(eShooterType::arrow, battle::kDefender), 9);
    EXPECT_EQ(getShooterRules(eShooterType::onagerRock).missile, eFlyType::fireball_Onagar);
}

TEST(TacticalPowers, haveDurationsAndCosts)
{
    EXPECT_EQ(getTacticalPowerEffect(eTacticalPowers::rally, 37).ticks, 491);
    EXPECT_EQ(getTacticalPowerEffect(eTacticalPowers::arrowVolley, 1).ticks, 270);
    EXPECT_EQ(getTacticalPowerEffect(eTacticalPowers::artillaryVolley, 50).value, 220);
    EXPECT_EQ(getTacticalPowerCost(eTacticalPowers::artillaryVolley), 6);
    EXPECT_EQ(getTacticalPowerCost(eTacticalPowers::retreatFromBattle), 0);
    EXPECT_EQ(ConvertFlyTypeToTacticalPower(eFlyType::arrowVolleyVis), eTacticalPowers::arrowVolley);
    // Some fly types belong to no power. They still have a radius, as the last check of firePotVis
    // shows.
    EXPECT_EQ(ConvertFlyTypeToTacticalPower(eFlyType::firePotVis), eTacticalPowers::none);
    EXPECT_EQ(GetFlyTypeRadius(eFlyType::sabotageEffect), 3.2f);
    EXPECT_EQ(GetFlyTypeRadius(eFlyType::firePotVis), 1);

    // A list that is too short has to count as "not researched" and must not be read past its end.
    // One more entry at level 1 makes the power available.
    std::vector<int32_t> levels(kAttackerResearches - 1, 1);  // lacks the last one, sabotage
    EXPECT_FALSE(isTacticalPowerResearchAvailable(levels, eTacticalPowers::sabotage));
    levels.push_back(1);
    EXPECT_TRUE(isTacticalPowerResearchAvailable(levels, eTacticalPowers::sabotage));
}

// Two cohorts of rabble with four places each have room for eight. The first five fit and leave
// three places; of the next five, three fit and two are returned. The cohort of sappers takes none
// of them.
TEST(Formations, areFilledInTurn)
{
    std::vector<Cohort_FormationSetup> cohorts(3);
    for (Cohort_FormationSetup& cohort : cohorts) {
        cohort.troopType = TroopTypes::Rabble;
        cohort.softCap = 4;
    }
    cohorts[1].troopType = TroopTypes::Sapper;
    EXPECT_EQ(addTroopsToFormations(cohorts, TroopTypes::Rabble, 5), 0) << "all find room";
    constexpr size_t kMissingSappers = 4;
    constexpr size_t kMissingRabble = 3;  // two cohorts of four lack three after five have joined
    // Lists the troops needed to fill all cohorts: four sappers and three rabble make seven. The
    // cohorts must stay as they are, or the next call would find less room.
    EXPECT_EQ(makeTroopCreateListFromLegionFormations(cohorts).size(), kMissingSappers + kMissingRabble);
    EXPECT_EQ(addTroopsToFormations(cohorts, TroopTypes::Rabble, 5), 2) << "have no room";
}

TEST(Invasions, dependOnTheStronghold)
{
    // The function gets nothing but the ID, so the type of the stronghold has to be readable from
    // it.
    const int64_t stronghold = placeOfType(ShardType::BARB_STRONGHOLD_3_OUTER);
    EXPECT_EQ(GetInvasionNumArmiesAndStrengthFromShardID(stronghold).MaxStrength, 44);
}

}
