#pragma once

#include "battle/BattleVocabulary.h"
#include "battle/simulation/Entity.h"

#include <optional>
#include <vector>

namespace battle {

// Numbers that identify cohorts when the losses are counted. The numbers in entity::cohortID are different.
constexpr int kCaptainsCohort = -1;
constexpr int kFirstAttackingCohort = 2;
constexpr int kFirstDefendingCohort = 1000;

/// The army that the attacker can place on the battlefield.
struct AttackingArmy {
    std::vector<Cohort_FormationSetup> formations;
    std::vector<int32_t> researches;  // levels; has kAttackerResearches entries
    bool barbsAttacking = false;
    eTroopType captainType = eTroopType::romanLegate;
};

/// The troops: their actions in each tick, movement and targets. Each topic has a file of its own.
class EntityManager {
public:
    explicit EntityManager(Simulation& battle) : battleParent(battle) { entityList.resize(kTroopSlots + 1); }

    bool FIXUP_ChargeOverridesShields = true;  // false by the rules of older servers: shields stop charges

    // ---- EntityManager.cpp: the table of troops
    /// Places a troop in the next free slot; `damage` is in percent. Returns 0 and does nothing if all are used.
    int placeEntity(eTroopType subType, int level, Cell cell, int player, int cohortID, int damage);
    void deleteEntity(int thisEntity);
    void calcMaxEntities();

    bool isEntityAlive(int thisEntity) const { return entityList[thisEntity].isAlive; }
    /// Returns whether the troop is dead or the slot is free.
    bool isLinkedEntityDying(int thisEntity) const
    {
        return !entityList[thisEntity].isAlive || entityList[thisEntity].state == eStates::death;
    }
    bool isLinkedEntityAliveAndWell(int thisEntity, int expectedID) const
    {
        return !isLinkedEntityDying(thisEntity) && entityList[thisEntity].Id == expectedID;
    }
    bool isEntityInvisible(int thisEntity) const { return entityList[thisEntity].invisible > 0; }
    int getEntityID(int thisEntity) const { return entityList[thisEntity].Id; }
    /// (x, height, y); zeros for a free slot.
    Vector3 getEntityPosition(int thisEntity) const;
    /// Has no effect on dead troops. The state `moveFreely` clears old targets.
    void setEntityState(int thisEntity, eStates newState);
    bool canDeploy(int thisEntity) const { return !entityList[thisEntity].retreating; }
    /// Returns false during melee, while sabotaged and while the troop follows an order to move.
    bool canEntityFireMissile(int thisEntity) const;
    void assignUnitBrain(int thisEntity, int thisBrain, bool shielded);
    void shieldsTriggered(int thisEntity);

    // ---- EntityInputs.cpp: armies, inputs, end of the battle
    void importDefenderCohorts(const ShardArmy_Army& army);
    void importAttackers(AttackingArmy army, int cohortsToPlace);
    void queueEvent(const TacticalSetup& event) { inplay_tacticals.push_back(event); }
    void processEvents();
    void processEvent(const TacticalSetup& tactical);
    /// Returns the winner, or 0. Also counts the time in which the attacker has no troops on the map.
    int testForGameOver();
    const AttackingArmy& attackers() const { return m_attackers; }
    bool placedCenturion = false;  // whether the captain has been placed
    std::vector<bool> placedFormations;
    int numTotalCohortsToPlace = 1;  // not placed yet, including the captain

    // ---- EntityMovement.cpp
    void moveEntity(int thisEntity);
    void setEntityDestination(int thisEntity, Cell destination) { entityList[thisEntity].destination = destination; }
    void removeEntityDestination(int thisEntity) { entityList[thisEntity].destination = {}; }
    struct Move {
        bool initialMove = false;  // starts with the lowest speed again
        bool deployMove = false;   // follows an order of the player
    };
    /// Plans a route to the destination. Returns false if there is none; the troop then only goes on to its next point.
    bool sendEntitySomewhere(int thisEntity, Move move);
    /// The same without storing the destination, which would make the troop plan its route again in the next tick.
    bool sendEntityTo(int thisEntity, Cell destination, Move move);
    void stopMove(int thisEntity);
    bool canFightBack(int thisEntity) const;
    /// Clears the troop's targets, to which its route would continue otherwise.
    void preSetAsDeploying(int thisEntity);
    /// Makes the troop follow an order to move for a number of ticks.
    void setAsDeploying(int thisEntity, int duration, Cell target);
    /// Lets the troop act independently of its cohort.
    void unleashEntity(int thisEntity);

    // ---- EntityDamage.cpp
    struct Hit {
        float damage = 0;
        bool melee = false;
        bool obsDamage = false;       // by a siege engine
        bool specialMissile = false;  // an arrow or bolt, against which some troops are protected
        int attackerEntity = 0;
        bool flyCanTriggerKnifemen = false;
    };
    /// Returns whether the target is still alive. An invalid link counts as dead.
    bool damageThisEntity(int thisEntity, int Id, const Hit& hit);
    void damageAllEntitiesInRadius(float mapX, float mapY, float radius, float damage);
    /// Only hits the side `testTeam`, which can also be the attackers.
    void damageAllEntitiesInRadiusDefendersOnly(float mapX, float mapY, float radius, float damage, int testTeam);
    void damageAllEntitiesInRadiusArrowVolley(float mapX, float mapY, float radius, float damage);
    void damageAllEntitiesInRadiusFirePot(float mapX, float mapY, float radius, float damage);
    void damageAllEntitiesInRadiusCaltrop(float mapX, float mapY, float radius, float damage);
    void damageAllEntitiesInRadiusOBS(float mapX, float mapY, float radius, float damage);
    // `rally`, `heal` and `sabotageDuration` are numbers of ticks.
    void rallyAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius, int rally, float effect);
    void healAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius, int heal, float effect);
    void sabotageAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius, int sabotageDuration);
    void knockbackMovingAttackers(float mapX, float mapY, float radius);
    /// Returns 0 only for dead troops and 100 only for undamaged ones.
    int getHealthPercent(int thisEntity) const;
    /// Kills a defender after the attacker's victory. Has no effect on other slots.
    void followonDeaths(int thisEntity);

    // ---- EntityStates.cpp
    void updateEntities();
    void delayDefendersFromSearchingTarget(int thisEntity);
    void praetorianRally(int thisEntity);

    // ---- TargetSelection.cpp
    struct Choice {
        int target = 0;             // 0 = none, -1 = a building, to which the searching troop is already moving
        std::optional<Cell> claim;  // the cell where the troop will stand; none = move directly to the target
    };
    // An "attacker target" is the enemy that one of the attackers moves to.
    Choice findClosestAttackerTarget(Cell from, int enemyPlayer) const;
    Choice findClosestAttackerTargetPreferMissile(Cell from, int enemyPlayer) const;
    Choice findClosestAttackerTargetIncludingOBS(int thisEntity, int enemyPlayer);
    /// Returns the nearest enemy within `maxDist` of a position, or 0. Defenders use it, too.
    int findClosestAttackerTargetF(float mapX, float mapY, float maxDist, int enemyPlayer) const;
    Choice findClosestDefenderTarget(const entity& self, int enemyPlayer) const;

    // ---- EntityDisplay.cpp
    int getNextEntityForDisplay(int lastID, EntityDisplay& shown);
    bool updateDisplayEntity(int thisEntity, EntityDisplay& shown);

    std::vector<entity> entityList;
    int nextEntity = 1;
    int maxEntities = kTroopSlots;  // upper limit of loops, exclusive
    int playerBossEntity = 0;       // slot of the attacker's captain; 0 = none
    int enemyBossEntity = 0;        // slot of the defender's captain; 0 = none
    int numAttackersAlive = 0;      // without those that can't fight any more

private:
    // EntityInputs.cpp
    void placeTacticalPower(const TacticalSetup& tactical);
    void placeCaptain(Cell cell);
    void placeFormation(size_t formation, Cell cell);
    /// `formation` is an index or kCaptain.
    void placeCohort(int formation, eTroopType type, int numTroops, Cell cell);
    int researchLevel(size_t index) const;

    // EntityMovement.cpp
    bool updateSpeed(int thisEntity);
    bool setNextRouteTarget(int thisEntity);
    void getPrimaryForce(entity& self);
    void getCounterForce(int thisEntity);
    void initMove(int thisEntity);
    int testMove(int thisEntity, Cell next, Cell future);
    bool meetEnemy(int thisEntity, int contact);
    bool lookForBuilding(int thisEntity);
    void startFight(int thisEntity, int enemy);

    // EntityDamage.cpp
    template <class Visit> void forEachInRadius(float mapX, float mapY, float radius, Visit&& visit);
    bool absorbedByShields(const entity& target);
    bool applyHit(int thisEntity, float damage);
    void killOffEntity(int thisEntity);
    void knifemanBlast(int thisEntity);
    void healThisEntity(entity& self);
    void faceTheEnemy(entity& self, int enemy);
    void faceThisBuilding(entity& self, int thisBuilding);

    // EntityStates.cpp and EntityFights.cpp
    void updateThisEntity(int thisEntity);
    void runCountdowns(entity& self);
    void renewClaim(entity& self);
    void prepareByType(int thisEntity);
    void updateTroopEntity(int thisEntity);
    void ordersNeededState(int thisEntity);
    void moveForwardState(int thisEntity);
    void moveFreelyState(int thisEntity);
    void checkTarget(int thisEntity);
    void findEnemyState(int thisEntity);
    void findEnemyAsAttacker(int thisEntity);
    void findEnemyAsDefender(int thisEntity);
    void findEnemyNeighbourState(int thisEntity);
    void findBuildingState(int thisEntity);
    void attackEntityState(int thisEntity);
    void attackBuildingState(int thisEntity);
    void fireAtTarget(int thisEntity);
    void loadAndFire(int thisEntity);
    bool startShooting(int thisEntity);
    bool faceShooterTarget(entity& self);
    /// Also notes the tick, unlike an assignment to `state`. Keeps old targets, unlike setEntityState().
    void enterState(entity& self, eStates state);
    void resumeDeploy(int thisEntity);
    void endFight(int thisEntity, eStates next);
    void retreatHome(int thisEntity);
    void testArcherOutOfAmmo(int thisEntity);

    // TargetSelection.cpp
    class ClaimSearch;
    bool isCandidate(int thisEntity, int enemyPlayer) const
    {
        return entityList[thisEntity].player == enemyPlayer && !isLinkedEntityDying(thisEntity);
    }
    bool findReachableForCavalry(Cell from, int enemyPlayer);

    Simulation& battleParent;
    AttackingArmy m_attackers;
    bool attackerRetreated = false;
    bool defenderRetreated = false;
    std::vector<TacticalSetup> inplay_tacticals;

    // Targets that cavalry can reach. They are determined at most once per tick and shared by all.
    int lastCavFailSpreadTick = -1;     // last tick in which none was found
    int lastCavSuccessSpreadTick = -1;  // last tick in which the lists were filled
    std::vector<int> cachedReachableEntities;
    std::vector<int> cachedReachableBuildings;
};

}
