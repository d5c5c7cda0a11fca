#pragma once

#include "battle/simulation/Entity.h"

#include <optional>
#include <vector>

namespace battle {

// Numbers by which a cohort is found again when the losses are counted.
constexpr int kCaptainsCohort = -1;
constexpr int kFirstAttackingCohort = 2;
constexpr int kFirstDefendingCohort = 1000;

/// What the attacker can bring to the battlefield.
struct AttackingArmy {
    std::vector<Cohort_FormationSetup> formations;
    std::vector<int32_t> researches;  // kAttackerResearches
    bool barbsAttacking = false;
    eTroopType captainType = eTroopType::romanLegate;
};

/// The troops: what each does in a tick, how it moves, whom it fights. A file for each topic.
class EntityManager {
public:
    explicit EntityManager(Simulation& battle) : battleParent(battle) { entityList.resize(kMaxEntities + 1); }

    bool FIXUP_ChargeOverridesShields = true;

    // --- EntityManager.cpp: the table
    /// Takes the next free slot; 0, and nothing happens, when all are used.
    int placeEntity(eTroopType subType, int level, Cell cell, int player, int cohortID, int damage);
    void deleteEntity(int thisEntity);
    void calcMaxEntities();

    bool isEntityAlive(int thisEntity) const { return entityList[thisEntity].isAlive; }
    /// Dead, or a free slot.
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
    /// The dead stay dead; moving on forgets old targets.
    void setEntityState(int thisEntity, eStates newState);
    bool canDeploy(int thisEntity) const { return !entityList[thisEntity].retreating; }
    /// Not while it fights hand to hand or has orders to be elsewhere.
    bool canEntityFireMissile(int thisEntity) const;
    void assignUnitBrain(int thisEntity, int thisBrain, bool shielded);
    void shieldsTriggered(int thisEntity);

    // --- EntityInputs.cpp: armies, inputs, the end
    void importDefenderCohorts(const ShardArmy_Army& army);
    void importAttackers(AttackingArmy army, int cohortsToPlace);
    void queueEvent(const TacticalSetup& event) { inplay_tacticals.push_back(event); }
    void processEvents();
    void processEvent(const TacticalSetup& tactical);
    int testForGameOver();
    const AttackingArmy& attackers() const { return m_attackers; }
    bool placedCenturion = false;
    std::vector<bool> placedFormations;
    int numTotalCohortsToPlace = 1;

    // --- EntityMovement.cpp
    void moveEntity(int thisEntity);
    void setEntityDestination(int thisEntity, Cell destination) { entityList[thisEntity].destination = destination; }
    void removeEntityDestination(int thisEntity) { entityList[thisEntity].destination = {}; }
    /// Plans a way to the destination. False when there is none; then nothing changes.
    bool sendEntitySomewhere(int thisEntity, bool initialMove, bool deployMove);
    void stopMove(int thisEntity);
    bool canFightBack(int thisEntity) const;
    void preSetAsDeploying(int thisEntity);
    void setAsDeploying(int thisEntity, int duration, Cell target);
    void unleashEntity(int thisEntity);
    void knockbackMovingAttackers(float mapX, float mapY, float radius);

    // --- EntityDamage.cpp
    struct Hit {
        float damage = 0;
        bool melee = false;
        bool obsDamage = false;       // from a siege engine
        bool specialMissile = false;  // an arrow or bolt, against which some are armoured
        int attackerEntity = 0;
        bool flyCanTriggerKnifemen = false;
    };
    /// True while the target lives; a link that no longer holds counts as dead.
    bool damageThisEntity(int thisEntity, int Id, const Hit& hit);
    void damageAllEntitiesInRadius(float mapX, float mapY, float radius, float damage);
    void damageAllEntitiesInRadiusDefendersOnly(float mapX, float mapY, float radius, float damage, int testTeam);
    void damageAllEntitiesInRadiusArrowVolley(float mapX, float mapY, float radius, float damage);
    void damageAllEntitiesInRadiusFirePot(float mapX, float mapY, float radius, float damage);
    void damageAllEntitiesInRadiusCaltrop(float mapX, float mapY, float radius, float damage);
    void damageAllEntitiesInRadiusOBS(float mapX, float mapY, float radius, float damage);
    void rallyAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius, int rally, float effect);
    void healAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius, int heal, float effect);
    void sabotageAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius, int sabotageDuration);
    /// 0 only for the dead, 100 only for the unhurt.
    int getHealthPercent(int thisEntity) const;
    void followonDeaths(int thisEntity);

    // --- EntityStates.cpp
    void updateEntities();
    void delayDefendersFromSearchingTarget(int thisEntity);
    void praetorianRally(int thisEntity);

    // --- TargetSelection.cpp: whom would it attack?
    struct Choice {
        int target = 0;             // 0 nobody, -1 a building, towards which the searcher already walks
        std::optional<Cell> claim;  // none: straight to the target
    };
    Choice findClosestAttackerTarget(Cell from, int enemyPlayer) const;
    Choice findClosestAttackerTargetPreferMissile(Cell from, int enemyPlayer) const;
    Choice findClosestAttackerTargetIncludingOBS(int thisEntity, int enemyPlayer);
    int findClosestAttackerTargetF(float mapX, float mapY, float maxDist, int enemyPlayer) const;
    Choice findClosestDefenderTarget(const entity& self, int enemyPlayer) const;

    // --- EntityDisplay.cpp
    int getNextEntityForDisplay(int lastID, EntityDisplay& shown);
    bool updateDisplayEntity(int thisEntity, EntityDisplay& shown);

    static constexpr int kMaxEntities = 1000;  // slots 1 to 999, each used once in a battle
    std::vector<entity> entityList;
    int nextEntity = 1;
    int maxEntities = kMaxEntities;  // loops end before it
    int playerBossEntity = 0;
    int enemyBossEntity = 0;
    int numAttackersAlive = 0;

private:
    // EntityInputs.cpp
    void placeTacticalPower(const TacticalSetup& tactical);
    void placeCaptain(Cell cell);
    void placeFormation(size_t formation, Cell cell);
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
    template <class Selected> void forEachInRadius(float mapX, float mapY, float radius, Selected&& selected);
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

    // What cavalry can reach: found once a tick, for whoever asks first, and used by all.
    int lastCavFailSpreadTick = -1;
    int lastCavSuccessSpreadTick = -1;
    std::vector<int> cachedReachableEntities;
    std::vector<int> cachedReachableBuildings;
};

}
