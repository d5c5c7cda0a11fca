// Melee and shooting.

#include "battle/simulation/Simulation.h"

namespace battle {
namespace {

constexpr float kDefendersReach = 2.25f;  // defenders don't follow an opponent beyond this distance
constexpr float kFormationStrength = 10;  // factor of the damage that a troop in formation causes
constexpr int kImpactTicks = 120;         // duration of the bonus after the first blow

}

void EntityManager::attackEntityState(int thisEntity)
{
    entity& self = entityList[thisEntity];
    entity& opponent = entityList[self.fightingEntity];
    UnitManager& units = battleParent.unitManager;
    units.holdFormation(self.unitBrain);  // in spite of its name, ends the formation in the next tick
    self.invisible = 0;
    // Measured to the opponent's cell, not to its exact position: recorded battles depend on it.
    const float distance = getLongestDistance(float(opponent.mapX), float(opponent.mapY), self.x, self.y);
    if (self.player == kDefender && distance > kDefendersReach) {
        enterState(self, eStates::ordersNeeded);
        self.fightingEntity = 0;
        return;
    }

    float damage = self.parameters.damage;
    if (self.inFormation) damage *= kFormationStrength;
    if (self.rally > 0) damage *= self.rallyEffect;
    int& impactTicksLeft = self.impactBonus;
    if (impactTicksLeft != 0) {
        if (impactTicksLeft == kImpactDue) {
            impactTicksLeft = kImpactTicks;
            self.impactEffect = kTimesImpactIsShown;
        } else {
            --impactTicksLeft;
        }
        damage *= self.parameters.impactBonus;
    }
    damage *= self.parameters.getDamageMultiplierFromTargetCategory(opponent.parameters.damageCategory);
    opponent.invisible = 0;
    if (self.subType == eTroopType::romanPreatorian) units.praetorianRally(self.unitBrain);

    const Hit blow{.damage = damage, .melee = true, .attackerEntity = thisEntity};
    if (damageThisEntity(self.fightingEntity, self.fightingEntityId, blow)) {
        units.holdFormation(opponent.unitBrain);
        faceTheEnemy(self, self.fightingEntity);
    } else {
        endFight(thisEntity, self.inFormation ? eStates::moveForward : eStates::ordersNeeded);
    }
}

/// After a fight the troop resumes the player's order to move if there is one. Otherwise it enters the state `next`.
void EntityManager::endFight(int thisEntity, eStates next)
{
    entity& self = entityList[thisEntity];
    if (self.deployDurationLeft > 0) resumeDeploy(thisEntity);
    else self.state = next;
    self.stateStartTick = battleParent.director.gameTick;
}

void EntityManager::resumeDeploy(int thisEntity)
{
    preSetAsDeploying(thisEntity);
    if (sendEntityTo(thisEntity, entityList[thisEntity].deployTarget, {.initialMove = true}))
        setEntityState(thisEntity, eStates::moveFreely);
}

void EntityManager::attackBuildingState(int thisEntity)
{
    entity& self = entityList[thisEntity];
    BuildingManager& buildings = battleParent.buildingManager;
    const bool isFirepot = buildings.getBuildingType(self.bashingBuilding) == eBuildings::firepot;
    const bool ignoresBuildings = self.parameters.buildingDamage == 0;
    if (isFirepot && ignoresBuildings) {  // cavalry, which rides into the trap
        buildings.triggerFirepot(self.bashingBuilding);
        self.targetBuilding = self.targetEntity = self.bashingBuilding = 0;
        endFight(thisEntity, eStates::ordersNeeded);
        return;
    }
    battleParent.unitManager.holdFormation(self.unitBrain);  // in spite of its name, ends the formation
    self.invisible = 0;
    if (!buildings.damageThisBuilding(self.bashingBuilding, self.bashingBuildingId, self.parameters.buildingDamage,
                                      self.parameters.OBSDamage))
        endFight(thisEntity, eStates::ordersNeeded);
}

/// Makes a troop stop and aim if its shooter has found a target.
bool EntityManager::startShooting(int thisEntity)
{
    entity& self = entityList[thisEntity];
    if (!battleParent.shooterManager.doesShooterHaveTarget(self.shooter)) return false;
    enterState(self, eStates::fireAtTarget);
    self.isInitialShoot = true;
    stopMove(thisEntity);
    return true;
}

bool EntityManager::faceShooterTarget(entity& self)
{
    const shooter& weapon = battleParent.shooterManager.shooterList[self.shooter];
    if (weapon.targetEntity > 0) faceTheEnemy(self, weapon.targetEntity);
    else if (weapon.targetBuilding > 0) faceThisBuilding(self, weapon.targetBuilding);
    else return false;
    return true;
}

void EntityManager::fireAtTarget(int thisEntity)
{
    entity& self = entityList[thisEntity];
    ShooterManager& shooters = battleParent.shooterManager;
    battleParent.unitManager.holdFormation(self.unitBrain);  // in spite of its name, ends the formation
    if (!shooters.doesShooterHaveTarget(self.shooter)) return enterState(self, eStates::ordersNeeded);
    if (!faceShooterTarget(self)) return;
    if (!self.isInitialShoot && !shooters.IsShooterPastCooldown(self.shooter)) return;
    self.isInitialShoot = false;
    shooters.SetShooterStateStartTickToGameTick(self.shooter);
    enterState(self, eStates::loadAndFire);
}

void EntityManager::loadAndFire(int thisEntity)
{
    entity& self = entityList[thisEntity];
    ShooterManager& shooters = battleParent.shooterManager;
    if (!faceShooterTarget(self)) {
        shooters.SetToWaitingState(self.shooter);
        enterState(self, eStates::fireAtTarget);
        return;
    }
    if (self.invisible == kInvisibleTicks) --self.invisible;  // from now on the ticks count down
    if (!shooters.IsShooterPastAnimatonLoadDelay(self.shooter)) return;
    shooters.tellShooterToFire(self.shooter);
    const bool isShotOver = shooters.ShouldShootersEntitySwitchToFireAtTarget(self.shooter);
    if (isShotOver) enterState(self, eStates::fireAtTarget);
}

void EntityManager::praetorianRally(int thisEntity)
{
    const entity& self = entityList[thisEntity];
    battleParent.mapEditorManager.placeMapElement(eTacticalPowers::rally, self.x, self.y, self.player, self.level);
}

}
