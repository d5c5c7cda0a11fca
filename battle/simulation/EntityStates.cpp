// The actions of a troop in each tick: waiting, searching for targets, moving, retreating, dying.

#include "battle/simulation/Simulation.h"
#include "model/rules/Troops.h"

namespace battle {
namespace {

// Ticks without a search after each search
constexpr int kSearchPeriod = 10;
// The test is "later than start + 3", so after a look at tick 100 the next one comes at tick 104.
constexpr int kNeighbourPeriod = 3;
constexpr int kTargetCheckPeriod = 60;
// Additional ticks until the next search after an unsuccessful one
constexpr int kNoRoutePause = 30;
// Pauses are written into stateStartTick as a time in the future, so the normal search period
// comes on top: after a failed search at tick 1000 the next runs at tick 1071.
constexpr int kNoEnemyPause = 60;
constexpr int kNoBuildingPause = 20;
constexpr int kDefendersPause = 120;  // if a defender has no route

constexpr int kBodyTicks = 50;  // how long a body is shown

constexpr float kHomeDistance = 5;          // at which a retreat has succeeded
constexpr float kNeighbourDistance = 1.5f;  // at which defenders fight an enemy

}

// Waiting times are measured from stateStartTick, so a state set through here starts with a full
// period. Code that assigns the state directly leaves the old time in place.
void EntityManager::enterState(entity& self, eStates state)
{
    self.state = state;
    self.stateStartTick = battleParent.director.gameTick;
}

// Index 0 is skipped because a target index below 1 means "no target". Troops act in index order,
// so later ones already see what earlier ones did in the same tick.
void EntityManager::updateEntities()
{
    // Counted afresh in each tick, so the number is complete only after the loop.
    numAttackersAlive = 0;
    for (int thisEntity = 1; thisEntity < maxEntities; ++thisEntity)
        if (entityList[thisEntity].isAlive) updateThisEntity(thisEntity);
}

void EntityManager::updateThisEntity(int thisEntity)
{
    entity& self = entityList[thisEntity];
    renewClaim(self);
    runCountdowns(self);
    // Evaluated before the state is updated, so it describes the troop as the previous tick left
    // it. Cavalry without a route and sappers without a building don't count as able to fight.
    const bool canFight = self.state != eStates::death && self.state != eStates::retreating && !self.stuck &&
                          !self.noSapperTarget && self.parameters.maxSpeed > 0;
    if (self.player == kAttacker && canFight) ++numAttackersAlive;

    // Must come before anything that changes x or y, because the entry has to be removed at the
    // position where it was added. It is added again at the new position after the move.
    battleParent.collisionZone.removeEntityFromCollisionMap(thisEntity, self.x, self.y, self.player);
    prepareByType(thisEntity);
    updateTroopEntity(thisEntity);
    // Leaves the troop out of the collision map and skips its move.
    if (isLinkedEntityDying(thisEntity)) return;
    moveEntity(thisEntity);
    battleParent.collisionZone.addEntityToCollisionMap(thisEntity, self.x, self.y, self.player);
}

// A claim is reported to the map in each tick while the troop moves freely or attacks. In other
// states only the troop's own copy is cleared, which ends the renewal.
void EntityManager::renewClaim(entity& self)
{
    // Both 0 and the -1 set by checkTarget() mean that there is no claim.
    if (self.claim.x < 1) return;
    const bool isNeeded = self.state == eStates::moveFreely || isAttacking(self.state);
    if (!isNeeded) self.claim.x = 0;
    else if (self.player == kAttacker) battleParent.gameMap.setAttackerClaim(self.claim);
    else battleParent.gameMap.setDefenderClaim(self.claim);
}

void EntityManager::runCountdowns(entity& self)
{
    for (int* ticks : {&self.takenDamage, &self.rally, &self.sabotaged, &self.charging})
        if (*ticks > 0) --*ticks;
    // A value of kInvisibleTicks or more doesn't run down; the countdown starts only once the
    // value is below that.
    if (self.invisible > 0 && self.invisible < kInvisibleTicks) --self.invisible;
    if (self.heal > 0) {
        // The counter runs down in a dying troop too, but without healing it.
        --self.heal;
        if (self.state != eStates::death) healThisEntity(self);
    }
}

void EntityManager::prepareByType(int thisEntity)
{
    entity& self = entityList[thisEntity];
    const eShooterType shooterType = GetShooterTypeFromTroopType(self.subType, self.player);
    // A shooter index of 0 means none yet, so a troop that has one doesn't get another.
    if (self.shooter == 0 && shooterType != eShooterType::Undefined)
        self.shooter = battleParent.shooterManager.AddShooterToEntity(shooterType, thisEntity);
    constexpr int kChargeTicks = 2;  // enough until the next tick, which renews it if the troop still has full speed
    const bool hasCharged = self.charging == kChargeUsed || battleParent.unitManager.hasUnitCharged(self.unitBrain);
    // runCountdowns() has already run in this tick. At full speed the value goes 2, 1 and back to
    // 2; once the troop slows down it goes 2, 1, 0 and the charge ends.
    if (self.subType == eTroopType::romanHeavyCav && self.speed >= self.parameters.maxSpeed && !hasCharged)
        self.charging = kChargeTicks;
}

void EntityManager::updateTroopEntity(int thisEntity)
{
    entity& self = entityList[thisEntity];
    // One handler runs per tick, so a state that it sets is handled in the next tick at the
    // earliest.
    switch (self.state) {
    case eStates::birth:
        self.state = eStates::waitForStart;
        removeEntityDestination(thisEntity);
        break;
    case eStates::death:
        // A troop that died at tick 200 is deleted at tick 251.
        if (battleParent.director.gameTick > self.stateStartTick + kBodyTicks) deleteEntity(thisEntity);
        // Leaves the function, since the steps below the switch must not touch a dead or just
        // deleted troop.
        return;
    case eStates::waitForStart:  // until its cohort is released
        removeEntityDestination(thisEntity);
        startShooting(thisEntity);
        break;
    case eStates::moveForward: moveForwardState(thisEntity); break;
    case eStates::moveFreely: moveFreelyState(thisEntity); break;
    case eStates::findEnemy: findEnemyState(thisEntity); break;
    case eStates::findBuilding: findBuildingState(thisEntity); break;
    case eStates::attackEntity: attackEntityState(thisEntity); break;
    case eStates::attackBuilding: attackBuildingState(thisEntity); break;
    case eStates::ordersNeeded: ordersNeededState(thisEntity); break;
    case eStates::fireAtTarget: fireAtTarget(thisEntity); break;
    case eStates::loadAndFire: loadAndFire(thisEntity); break;
    case eStates::defendSelfEnemy: findEnemyNeighbourState(thisEntity); break;
    default: break;  // a troop that has retreated does nothing
    }
    // Counted after the handler: with 2 left, the handlers see 2, then 1, then 0. That is why
    // moveFreelyState() takes 1 as the end of the orders.
    if (self.deployDurationLeft > 0) --self.deployDurationLeft;
    // Runs after the handler, so a retreat for lack of ammunition replaces whatever state the
    // handler chose.
    testArcherOutOfAmmo(thisEntity);
}

void EntityManager::moveForwardState(int thisEntity)
{
    if (startShooting(thisEntity)) return;
    entity& self = entityList[thisEntity];
    const unitBrain& cohort = battleParent.unitManager.unitBrainList[self.unitBrain];
    // The place is computed again in each tick from the cohort's current position, so the troop
    // follows it. With the cohort at x = 20 and an offset of -1.5 the target is 18.5.
    self.targetX = cohort.x + self.formXOfset;
    self.targetY = cohort.y + self.formYOfset;
    self.routeComplete = false;
    if (!self.inFormation) self.state = eStates::ordersNeeded;
}

// The hub between activities: troops come here when a route ends or a target is lost, and are sent
// on by role. Retreating is tested first, so it takes precedence over the role.
void EntityManager::ordersNeededState(int thisEntity)
{
    entity& self = entityList[thisEntity];
    // Delays the first search: with orders at tick 500, findEnemyState() and findBuildingState()
    // search at tick 511.
    self.stateStartTick = battleParent.director.gameTick;
    if (self.retreating) {
        const bool isHome =
            getLongestDistance(float(self.spawn.x), float(self.spawn.y), self.x, self.y) <= kHomeDistance;
        if (isHome) self.state = eStates::retreating;  // in spite of its name: the troop stays there and does nothing
        else retreatHome(thisEntity);
    } else if (self.type == eEntType::Sapper) {
        self.state = eStates::findBuilding;
        if (self.player == kAttacker) stopMove(thisEntity);
    } else if (self.player == kAttacker || self.type == eEntType::Cavalry) {
        // Cavalry goes out to look for enemies on both sides, while the other defenders except
        // sappers hold their position.
        self.state = eStates::findEnemy;
    } else {
        self.state = eStates::defendSelfEnemy;
    }
}

void EntityManager::retreatHome(int thisEntity)
{
    entity& self = entityList[thisEntity];
    setEntityDestination(thisEntity, self.spawn);  // stays set, so the next tick plans the route again
    // The flag outlasts the state. When the route ends, ordersNeededState() sees it and either
    // stops the troop near its spawn or calls this function again.
    self.retreating = true;
    setEntityState(thisEntity, eStates::moveFreely);
    self.stateStartTick = battleParent.director.gameTick;
    sendEntitySomewhere(thisEntity, {.initialMove = true});
}

void EntityManager::testArcherOutOfAmmo(int thisEntity)
{
    entity& self = entityList[thisEntity];
    // The flag covers the way home and the state covers the time after arrival. Without this test
    // the retreat would start again in each tick.
    const bool isLeaving = self.retreating || self.state == eStates::retreating;
    if (self.player != kAttacker || self.state == eStates::death || isLeaving) return;
    if (!isArcher(self.subType) && self.subType != eTroopType::romanVelite) return;
    const int remainingShots = battleParent.shooterManager.doesShooterAndHaveAmmo(self.shooter);
    if (remainingShots > 0) return;
    self.targetBuilding = -1;  // so that it doesn't look for buildings on the way
    retreatHome(thisEntity);
}

void EntityManager::findEnemyState(int thisEntity)
{
    entity& self = entityList[thisEntity];
    if (battleParent.director.gameTick <= self.stateStartTick + kSearchPeriod) return;
    // Set before the search, so that a search without a result also waits a full period. The
    // functions below may move it further ahead.
    self.stateStartTick = battleParent.director.gameTick;
    if (self.player == kAttacker) findEnemyAsAttacker(thisEntity);
    else findEnemyAsDefender(thisEntity);
}

void EntityManager::findEnemyAsAttacker(int thisEntity)
{
    entity& self = entityList[thisEntity];
    const bool isCavalry = self.type == eEntType::Cavalry;
    const Cell cell = cellOf(self.x, self.y);
    // Has to set the state back, because a failed route is noticed only after the change to
    // moveFreely. Called at tick 1000, it puts off the next search to tick 1041.
    const auto tryAgainLater = [&] {
        self.state = eStates::findEnemy;
        self.stateStartTick = battleParent.director.gameTick + kNoRoutePause;
        if (isCavalry) self.stuck = true;
    };

    Choice choice;
    if (isArcher(self.subType)) choice = findClosestAttackerTargetPreferMissile(cell, kDefender);
    else if (isCavalry || self.subType == eTroopType::romanVelite)
        choice = findClosestAttackerTargetIncludingOBS(thisEntity, kDefender);
    else choice = findClosestAttackerTarget(cell, kDefender);
    self.targetEntity = choice.target;
    // Troops other than cavalry simply search again after the normal period.
    if (choice.target < 1) {
        const bool isMovingToBuilding = self.state == eStates::moveFreely;  // the search has sent it there
        if (isCavalry && !isMovingToBuilding) tryAgainLater();
        return;
    }

    const entity& target = entityList[choice.target];
    // The index alone can't show whether the slot still holds the same troop, so checkTarget()
    // compares this Id as well.
    self.targetEntityID = target.Id;
    self.targetBuilding = 0;
    if (choice.claim) {
        self.claim = *choice.claim;
        battleParent.gameMap.setAttackerClaim(self.claim);
    }
    // Must precede the route planning, since tryAgainLater() has to have the last word on the
    // state.
    enterState(self, eStates::moveFreely);
    // Without a claimed cell the troop heads for the cell of the target itself.
    const Cell destination = choice.claim.value_or(cellOf(target.x, target.y));
    if (!sendEntityTo(thisEntity, destination, {.initialMove = true})) tryAgainLater();
}

void EntityManager::findEnemyAsDefender(int thisEntity)
{
    entity& self = entityList[thisEntity];
    const Choice choice = findClosestDefenderTarget(self, kAttacker);
    self.targetEntity = choice.target;
    if (choice.target < 1) {
        self.stateStartTick = battleParent.director.gameTick + kNoEnemyPause;
        return;
    }
    self.targetEntityID = entityList[choice.target].Id;
    self.targetBuilding = 0;
    self.claim = *choice.claim;  // always set if findClosestDefenderTarget() finds a target
    battleParent.gameMap.setDefenderClaim(self.claim);
    // Unlike an attacker, a defender changes its state only once it has a route, so after a
    // failure it is still in its search state.
    if (sendEntityTo(thisEntity, self.claim, {.initialMove = true})) enterState(self, eStates::moveFreely);
    else {
        battleParent.unitManager.delayDefendersFromSearchingTarget(self.unitBrain);
        delayDefendersFromSearchingTarget(thisEntity);
    }
}

// Forgets the target and waits: called at tick 400, it lets findEnemyState() search again at tick
// 531.
void EntityManager::delayDefendersFromSearchingTarget(int thisEntity)
{
    entity& self = entityList[thisEntity];
    self.targetEntity = 0;
    self.targetEntityID = -1;
    self.stateStartTick = battleParent.director.gameTick + kDefendersPause;
}

/// Defenders hold their position and fight enemies that come near.
void EntityManager::findEnemyNeighbourState(int thisEntity)
{
    // Shooting takes precedence, and then the search for neighbours is left out for this tick.
    if (startShooting(thisEntity)) return;
    entity& self = entityList[thisEntity];
    if (battleParent.director.gameTick <= self.stateStartTick + kNeighbourPeriod) return;
    self.stateStartTick = battleParent.director.gameTick;
    self.targetEntity =
        findClosestAttackerTargetF(self.x, self.y, kNeighbourDistance, PlayerManager::getEnemyTeam(self.player));
    if (self.targetEntity > 0) startFight(thisEntity, self.targetEntity);
}

void EntityManager::findBuildingState(int thisEntity)
{
    entity& self = entityList[thisEntity];
    const int tick = battleParent.director.gameTick;
    if (tick <= self.stateStartTick + kSearchPeriod) return;
    self.stateStartTick = tick;
    if (self.player != kAttacker) {  // all buildings are the defender's own
        self.targetEntity = 0;
        return;
    }
    const auto found = battleParent.buildingManager.findClosestBuildingTargetForSappers(cellOf(self.x, self.y));
    self.targetBuilding = found.building;
    // Updated by each search, so a sapper counts as able to fight again as soon as a building is
    // found.
    self.noSapperTarget = found.building == 0;
    if (self.noSapperTarget) {
        // Together with the search period, the next attempt comes 31 ticks after this one.
        self.stateStartTick = tick + kNoBuildingPause;
        stopMove(thisEntity);
        return;
    }
    self.targetBuildingID = battleParent.buildingManager.getBuildingId(found.building);
    self.targetEntity = 0;
    self.claim = found.claim;
    battleParent.gameMap.setAttackerClaim(self.claim);
    enterState(self, eStates::moveFreely);
    sendEntityTo(thisEntity, self.claim, {.initialMove = true});
}

void EntityManager::moveFreelyState(int thisEntity)
{
    if (startShooting(thisEntity)) return;
    entity& self = entityList[thisEntity];
    // Orders that end in this tick also make the target check unnecessary, because the troop is
    // about to get new ones.
    bool haveOrdersEnded = self.deployDurationLeft == 1;  // 0 = there are none
    if (!haveOrdersEnded && battleParent.director.gameTick > self.stateStartTick + kTargetCheckPeriod)
        checkTarget(thisEntity);
    if (self.routeComplete) {
        self.state = eStates::ordersNeeded;
        // Arriving early ends the orders at once, so the remaining time is dropped and the shooter
        // restarts as if it had run out.
        if (self.deployDurationLeft > 0) {
            self.deployDurationLeft = 0;
            haveOrdersEnded = true;
        }
    }
    if (haveOrdersEnded) {
        enterState(self, eStates::ordersNeeded);
        if (self.type == eEntType::Missile && self.shooter > 0)
            battleParent.shooterManager.restartAfterDeploy(self.shooter);
    } else if (self.destination != Cell{}) {
        // A fixed destination, such as the spawn in a retreat, is planned again in each tick until
        // the route is complete.
        sendEntityTo(thisEntity, self.destination, {});
    }
}

/// Follows a target that has moved, and drops one that doesn't exist any more. Troops that have passed the first point
/// of their route continue unchecked.
void EntityManager::checkTarget(int thisEntity)
{
    entity& self = entityList[thisEntity];
    // Restarts the period, so the next check comes 61 ticks later even if this one does nothing.
    self.stateStartTick = battleParent.director.gameTick;
    if (self.waypointPos > 0) return;
    if (self.targetEntity > 0) {
        const entity& target = entityList[self.targetEntity];
        const Cell cell = cellOf(target.x, target.y);
        bool isLost = self.targetEntityID != target.Id;
        // Compares the end of the route with the target's present cell: if the route ends at (12,
        // 7) and the target stands at (13, 7), a new one is planned.
        if (!isLost && self.waypoints.count > 0 && self.waypoints.cells[self.waypoints.count - 1] != cell) {
            // The claim belonged to the old route, and a negative x keeps renewClaim() from
            // renewing it.
            self.claim.x = -1;
            // A target that can't be reached any more is treated like one that is gone.
            isLost = !sendEntityTo(thisEntity, cell, {});
        }
        if (!isLost) return;
        self.targetEntity = 0;
        self.state = eStates::ordersNeeded;
    } else if (self.targetBuilding > 0 &&
               self.targetBuildingID != battleParent.buildingManager.getBuildingId(self.targetBuilding)) {
        // Reached only without a target troop. A different id means that the index no longer
        // stands for the building that was chosen.
        self.targetBuilding = 0;
        self.state = eStates::ordersNeeded;
    }
}

}
