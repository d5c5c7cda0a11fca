/*
 * Runs small, hand-built battles and checks the exact behaviour of targeting, claims, routes,
 * shooting, buildings and placement. The fixture Field holds one Simulation with an empty map, and
 * its helpers put troops and buildings into slots that count up from 1, while 0 stands for none.
 * Some tests query a manager directly, others call startBattle() and advance the director tick by
 * tick. Expected slots and ticks follow from the order of placement, so moving a placement can
 * change the results.
 */
#include "battle/simulation/Simulation.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/Shooters.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace battle {
namespace {

/// An open battlefield. Each test places the troops and buildings that it needs.
struct Field : testing::Test {
    Field() { battle.gameMap.setupLayers({}); }

    int placeTroop(eTroopType type, int player, int x, int y)
    {
        // The maximum is recalculated after each placement, so that searches include the new
        // troop. Tests that call addTroop() themselves have to do this once after the last troop.
        const int slot = addTroop(battle, type, player, {x, y});
        battle.entityManager.calcMaxEntities();
        return slot;
    }

    // Static, so that a test can also fill a Simulation of its own instead of the one in the
    // fixture.
    static int addTroop(Simulation& battle, eTroopType type, int player, Cell cell)
    {
        return battle.entityManager.placeEntity(type, /*level=*/1, cell, player, /*cohortID=*/0, /*damage=*/0);
    }

    /// Returns its slot.
    int placeBuilding(eBuildings type, int x, int y, int level)
    {
        // Imports an army with just this one building, which is added to those already on the
        // field.
        ShardArmy_Army army = emptyArmy();
        addBuilding(army, {uint8_t(type), uint8_t(x), uint8_t(y), /*damage=*/0, uint8_t(level)});
        battle.buildingManager.importBuildings(army, {});
        // The import doesn't report the slot, so it is counted here. This is right as long as a
        // test adds its buildings only through this method and none is destroyed on arrival,
        // because such a building takes no slot.
        return ++m_numBuildings;
    }

    // Starts without a countdown and with the durations of the default setup. Chiefs or legates
    // have to be placed before the first update, as a battle without them ends at once.
    void startBattle()
    {
        const BattleSetup& setup = battle.setup;
        battle.director.startGameSimulation(/*countdown=*/0, setup.battleTicks, setup.inactivityTicks);
    }

    Simulation battle;

private:
    int m_numBuildings = 0;
};

using enum eTroopType;

TEST_F(Field, claimsExpireAfterTwoTicks)
{
    GameMap& map = battle.gameMap;
    map.tick = 100;
    map.setAttackerClaim({10, 11});
    // The claim is made in tick 100 and still holds in 101, so the neighbour {11, 11} is offered.
    // In tick 102 it has expired and {10, 11} is free again.
    for (const auto& [tick, spot] : {std::pair(100, Cell{11, 11}), {101, {11, 11}}, {102, {10, 11}}}) {
        map.tick = tick;
        EXPECT_EQ(map.getFreeAttackerClaimSpot({10, 10}, /*respectWalls=*/false), spot) << tick;
    }
    // Attackers aren't offered the cell to the upper left of an enemy in the first two rows.
    map.tick = 200;
    // These are the neighbours of {10, 1} except {9, 0}. Both sides claim them, so the results
    // below differ only by the rule for attackers.
    for (const Cell cell : {Cell{10, 2}, {11, 2}, {9, 2}, {11, 1}, {9, 1}, {10, 0}, {11, 0}}) {
        map.setAttackerClaim(cell);
        map.setDefenderClaim(cell);
    }
    EXPECT_FALSE(map.getFreeAttackerClaimSpot({10, 1}, /*respectWalls=*/false));
    EXPECT_EQ(map.getFreeDefenderClaimSpot({10, 1}), Cell(9, 0));
}

TEST_F(Field, attackersChooseBetweenNearerEnemyAndFreeCell)
{
    // Seen from {10, 10}, the enemies are 5 and 3 cells away in the first case, and 3 and 2 in the
    // second.
    const struct {
        Cell roomy;
        Cell crowded;
        int chosen;                         // 1 = the enemy with free cells around, 2 = the other one
    } cases[] = {{{15, 10}, {10, 13}, 2},   // far away: the nearer enemy
                 {{13, 10}, {10, 12}, 1}};  // near: the enemy with a free cell beside it
    for (const auto& [roomy, crowded, chosen] : cases) {
        // A new simulation for each case, so that slots start at 1 again and no claims are left
        // over. The roomy enemy is placed first and thus gets slot 1.
        Simulation fresh;
        fresh.gameMap.setupLayers({});
        fresh.gameMap.tick = 5;
        addTroop(fresh, germanicRabble, kDefender, roomy);
        addTroop(fresh, germanicRabble, kDefender, crowded);
        fresh.entityManager.calcMaxEntities();
        // Claims the surroundings of the second enemy for attackers, which leaves no free cell
        // beside it.
        for (const Cell cell : squareAround(crowded, 1)) fresh.gameMap.setAttackerClaim(cell);
        EXPECT_EQ(fresh.entityManager.findClosestAttackerTarget({10, 10}, kDefender).target, chosen);
    }
}

TEST_F(Field, archersPreferArchersWithinTwiceTheDistance)
{
    // From {10, 10} the archer is 9 rows away and the infantry 5 columns, so the archer is still
    // within twice the distance. One row further up the archer is 10 away, which is no longer
    // close enough, and the infantry is chosen.
    const int infantry = placeTroop(germanicRabble, kDefender, 15, 10);
    const int archer = placeTroop(germanicArcher, kDefender, 10, 19);
    EXPECT_EQ(battle.entityManager.findClosestAttackerTargetPreferMissile({10, 10}, kDefender).target, archer);
    EXPECT_EQ(battle.entityManager.findClosestAttackerTargetPreferMissile({10, 9}, kDefender).target, infantry);
}

TEST_F(Field, troopsTouchAtOneAndAHalfCells)
{
    const int enemy = placeTroop(germanicRabble, kDefender, 11, 10);
    entity& troop = battle.entityManager.entityList[enemy];
    for (const auto& [x, touched] : {std::pair(12.0f, enemy), {12.01f, 0}}) {
        // Has to happen before x changes, because the troop is removed by its old position.
        // Otherwise it could stay registered where it no longer stands.
        battle.collisionZone.removeEntityFromCollisionMap(enemy, troop.x, troop.y, kDefender);
        troop.x = x;
        battle.collisionZone.addEntityToCollisionMap(enemy, troop.x, troop.y, kDefender);
        // From 10.5 to 12.0 is exactly 1.5 cells and still counts as touching. At 12.01 nothing is
        // touched, which is reported as 0.
        EXPECT_EQ(battle.collisionZone.testCollisionMap(10.5f, 10.5f, kDefender), touched);
    }
}

TEST_F(Field, routesAvoidObstaclesAndCorners)
{
    // A wall of rocks from row 0 to 20 in column 10, and a gap between two corners in column 30.
    constexpr auto kRock = uint8_t(eObstacle::Rock1);
    constexpr uint8_t kEnd = 255;
    Bytes rocks;
    // Each rock takes three bytes: column, row and type. Three bytes of kEnd finish the list.
    for (int y = 0; y <= 20; ++y) rocks.insert(rocks.end(), {10, uint8_t(y), kRock});
    rocks.insert(rocks.end(), {30, 30, kRock, 31, 31, kRock, kEnd, kEnd, kEnd});
    battle.gameMap.setupLayers(rocks);
    PathManager& paths = battle.pathManager;
    Waypoints route;
    // The wall covers rows 0 to 20, so the way has to lead around its lower end and needs more
    // than one waypoint. The last waypoint is the target itself.
    ASSERT_TRUE(paths.getWayToTarget({5, 5}, {15, 5}, route, {}));
    EXPECT_GT(route.count, 1);
    EXPECT_EQ(route.cells[route.count - 1], Cell(15, 5));
    // The direct way is a diagonal step between the rocks at {30, 30} and {31, 31}. By default the
    // route may squeeze through, but with respectAllBuildings it has to go around.
    EXPECT_TRUE(paths.getWayToTarget({31, 30}, {30, 31}, route, {}));
    EXPECT_EQ(route.count, 1);
    EXPECT_TRUE(paths.getWayToTarget({31, 30}, {30, 31}, route, {.respectAllBuildings = true}));
    EXPECT_GT(route.count, 1);
}

TEST_F(Field, firepotsBurnSixTimes)
{
    constexpr int kLevel = 20;
    const int firepot = placeBuilding(eBuildings::firepot, 20, 20, kLevel);
    entity& legate = battle.entityManager.entityList[placeTroop(romanLegate, kAttacker, 20, 20)];
    // Enough health to survive each burst. Whole numbers of this size are exact in a float, so the
    // loss can be compared with exactly 480, which is 180 / 6 * 16.
    legate.HPs = legate.parameters.maxHPs = 1e6f;
    startBattle();
    battle.buildingManager.triggerFirepot(firepot);

    std::vector<int> bursts;
    int tick = 0;
    // Compares the health before and after each update, so a burst is noticed in the tick in which
    // it does damage.
    for (float before = legate.HPs; battle.buildingManager.isBuildingAlive(firepot); ++tick) {
        battle.buildingManager.updateBuildings();
        // The counter is increased after the loop body, so the first update is number 1.
        if (legate.HPs < before) bursts.push_back(tick + 1);
        // A sixth of the firepot's damage of 180, which is multiplied by 16 for a legate.
        EXPECT_TRUE(before == legate.HPs || before - legate.HPs == 480);
        before = legate.HPs;
    }
    EXPECT_THAT(bursts, ElementsAre(30, 60, 90, 120, 150, 180));
    // The firepot remains for another 30 ticks after its last burst in tick 180.
    EXPECT_EQ(tick, 210);
}

TEST_F(Field, scorpiosRechargeAfterFiveShots)
{
    placeBuilding(eBuildings::scorpio, 20, 20, 1);
    placeTroop(germanicChief, kDefender, 60, 2);  // a battle without a chief ends at once
    entity& legate = battle.entityManager.entityList[placeTroop(romanLegate, kAttacker, 26, 21)];
    legate.HPs = 1e6f;
    startBattle();

    std::vector<int> shots;
    constexpr int kFullAmmunition = 5;
    // Follows the ammunition, where a decrease means a shot. The last value is also updated when
    // recharging raises it, otherwise the shots after the pause would be missed.
    for (int last = kFullAmmunition; battle.director.gameTick < 240;) {
        battle.director.Update();
        const int ammunition = battle.shooterManager.doesShooterAndHaveAmmo(1);
        if (ammunition < last) shots.push_back(battle.director.gameTick);
        last = ammunition;
    }
    // Shots are 11 ticks apart until the five are used up. The pause from 46 to 229 lasts 183
    // ticks, and then the rhythm of 11 ticks resumes.
    EXPECT_THAT(shots, ElementsAre(2, 13, 24, 35, 46, 229, 240)) << "recharging takes three seconds";
}

TEST_F(Field, troopsShootAsOftenAsTheBarracksSay)
{
    const int archer = placeTroop(romanArcher, kAttacker, 20, 20);
    const int velite = placeTroop(romanVelite, kAttacker, 40, 20);
    placeTroop(romanLegate, kAttacker, 60, 60);
    // Each shooter gets a target five columns away, with enough health to outlast the measurement.
    for (const Cell cell : {Cell{25, 20}, {45, 20}}) {  // sappers don't defend themselves
        entity& target = battle.entityManager.entityList[placeTroop(romanSapper, kDefender, cell.x, cell.y)];
        target.HPs = 1e6f;
    }
    placeTroop(romanLegate, kDefender, 60, 2);
    startBattle();
    for (const auto& [troop, weapon] : {std::pair(archer, eShooterType::arrow), {velite, eShooterType::javalin}}) {
        const auto ammunition = [&, slot = troop] {
            return battle.shooterManager.shooterList[battle.entityManager.entityList[slot].shooter].ammunition;
        };
        // Counts updates until the ammunition changes. The limit of 1000 ends the loop if the
        // troop doesn't shoot, and the comparison below then fails instead of the test hanging.
        const auto ticksUntilNextShot = [&] {
            const int before = ammunition();
            int ticks = 0;
            do battle.director.Update();
            while (++ticks < 1000 && ammunition() == before);
            return ticks;
        };
        battle.director.Update();
        ticksUntilNextShot();  // the first shot may come at any time
        // The first wait began at an arbitrary moment and was discarded. This one starts right
        // after a shot, so it measures a full interval.
        const float seconds = float(ticksUntilNextShot()) / kTicksPerSecond;
        const auto damage = float(CalculateShooterMissileDamage(weapon, /*level=*/1));
        EXPECT_NEAR(calculateTroopShooterDPS(weapon, /*level=*/1), damage / seconds, 0.01f) << nameOf(weapon);
    }
}

TEST_F(Field, sappersPreferTowersWithinTwiceTheDistance)
{
    const int tower = placeBuilding(eBuildings::tower, 20, 10, 1);
    const int wall = placeBuilding(eBuildings::wall1, 16, 10, 1);
    // placeBuilding() doesn't recalculate the maximum, unlike placeTroop() for troops, so it has
    // to be done before the search.
    battle.buildingManager.calcMaxBuildings();
    // The tower is 10 columns away and the wall 6, and 10 is within twice 6. From column 13 they
    // are 7 and 3 away, and 7 is more than twice 3, so the wall is chosen.
    EXPECT_EQ(battle.buildingManager.findClosestBuildingTargetForSappers({10, 10}).building, tower);
    EXPECT_EQ(battle.buildingManager.findClosestBuildingTargetForSappers({13, 10}).building, wall);
}

TEST_F(Field, formationsAreMovedAwayFromTheEdge)
{
    battle.gameMap.generateNoGoZones(std::nullopt);
    // Positions are truncated to cells, so an x of -999 is in the first column.
    const struct {
        eTroopType type;
        int x;
        int y;
        // Formations extend to the right from x. Three troops from column 62 would reach column
        // 64, but the last column is 63, so they move to 61. Four troops from 60.5 just fit and
        // keep their half cell. Rows from 49 up to just below 64 are allowed.
        int troops;
        bool allowed;
        int adjustedX;
    } cases[] = {{romanlegionary, 62'000, 51'000, 3, true, 61'000}, {romanlegionary, 60'500, 51'000, 4, true, 60'500},
                 {romanLegate, 64'000, 63'999, 1, true, 63'000},    {romanLegate, -999, 49'000, 1, true, -999},
                 {romanLegate, 20'000, 48'999, 1, false, 20'000},   {romanLegate, 20'000, 64'000, 1, false, 20'000}};
    for (const auto& [type, x, y, troops, allowed, expected] : cases) {
        // Receives the position to use. When the placement is refused, it still gets x, unchanged
        // in these cases.
        int adjustedX = 0;
        EXPECT_EQ(canPlaceAttacker(battle.gameMap, type, x, y, troops, adjustedX), allowed) << x << "," << y;
        EXPECT_EQ(adjustedX, expected);
    }
}

TEST_F(Field, importsDamagedBuildings)
{
    ShardArmy_Army army = emptyArmy();
    addBuilding(army, {kWallItem, 10, 10, /*damage=*/40, /*level=*/10});
    // A wall with 100 % damage isn't built, so the third wall moves up to slot 2 and slot 3 stays
    // empty.
    addBuilding(army, {kWallItem, 20, 20, /*damage=*/100, /*level=*/10});
    addBuilding(army, {kWallItem, 30, 30, /*damage=*/0, /*level=*/10});
    battle.buildingManager.importBuildings(army, {});
    EXPECT_EQ(battle.buildingManager.buildingList[1].HPs, 84) << "60 % of 140";
    EXPECT_FALSE(battle.buildingManager.isBuildingAlive(3)) << "the destroyed wall needs no slot";
    // Writes the damage back in the order of the army, not of the slots, so the destroyed wall
    // keeps its 100 in the middle.
    battle.buildingManager.retrievePostBattleShardArmyInfo(army);
    EXPECT_THAT(*army.buildings_Damage, ElementsAre(40, 100, 0));
}

TEST_F(Field, siegeEnginesFaceTheAttackersUntilTheyHaveATarget)
{
    placeBuilding(eBuildings::scorpio, 20, 20, 1);
    placeTroop(germanicChief, kDefender, 60, 2);  // a battle without a chief ends at once
    startBattle();
    BuildingDisplay scorpio;
    ASSERT_EQ(battle.buildingManager.getNextBuildingForDisplay(-1, scorpio), 1);
    // Angles run clockwise from row 0, so 180 points towards the high rows, where the attackers
    // are placed.
    EXPECT_EQ(scorpio.facing, 180);
    placeTroop(romanLegate, kAttacker, 26, 21);
    for (int tick = 0; tick < 10; ++tick) battle.director.Update();
    ASSERT_TRUE(battle.buildingManager.updateDisplayBuilding(1, scorpio));
    // From {20, 20} to {26, 21} the angle is about 99 degrees. The tolerance allows for that one
    // row of difference and for aiming that isn't finished.
    EXPECT_NEAR(scorpio.facing, 90, 20) << "towards growing x, where the legate stands";
}

TEST_F(Field, cohortsRaiseTheirShieldsTogether)
{
    const int cohort = battle.unitManager.addUnitBrain(kAttacker, romanLightInf, {10, 50});
    for (int i = 0; i < 4; ++i)
        battle.unitManager.addEntityToUnit(cohort, placeTroop(romanLightInf, kAttacker, 10 + i, 50));
    // The blast is centred on the first troop. Those in columns 12 and 13 are more than one cell
    // away, yet they raise their shields too, because the cohort reacts as a whole.
    battle.entityManager.damageAllEntitiesInRadius(10.5f, 50.5f, 1, 1000);
    for (int i = 1; i <= 4; ++i) {
        EXPECT_EQ(battle.entityManager.entityList[i].shielded, kShieldsRaised);
        EXPECT_EQ(battle.entityManager.entityList[i].HPs, 200) << "undamaged";
    }
    // Shields don't protect against melee, but troops in formation only take half the damage.
    EXPECT_TRUE(battle.entityManager.damageThisEntity(1, 1, {.damage = 10, .melee = true}));
    // Half of the 10 damage is taken from 200, even though the shields are raised.
    EXPECT_EQ(battle.entityManager.entityList[1].HPs, 195);
}

}
}
