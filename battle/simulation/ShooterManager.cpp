/*
 * Runs the weapons of buildings and troops as small state machines. A new weapon passes from
 * `Birth` to `Waiting`, looks for a target once its cooldown is over, fires a missile through
 * `flyManager` and waits again. Without a target it pauses in `noTargetFound`, and an empty
 * scorpio goes through `Recharging`. Weapons are addressed by their slot in `shooterList`, where 0
 * means none. The functions at the end let the owner follow the weapon's timing and interrupt it.
 */
#include "battle/simulation/ShooterManager.h"

#include "battle/simulation/Simulation.h"
#include "model/rules/Shooters.h"

#include <algorithm>

namespace battle {
namespace {

constexpr int kRechargeTicks = 180;  // of a scorpio

constexpr int kSearchPause = 20;  // after an unsuccessful search
constexpr int kLoadTicks = 40;    // from aiming to the shot
constexpr int kShotTicks = 60;    // from aiming to the end of the movement
constexpr int kEndlessAmmunition = 999;

}

// Takes the first free slot from 1 on, and returns 0 if there is none. The caller still has to set
// the owner, the range and the minimum range.
int ShooterManager::addShooter(eShooterType type, int level, int player, float damageBoost)
{
    const auto freeSlot = std::ranges::find(shooterList.begin() + 1, shooterList.end(), false, &shooter::isAlive);
    if (freeSlot == shooterList.end()) return 0;
    const ShooterRules& rules = getShooterRules(type);
    shooter& self = *freeSlot;
    // Clears what the previous weapon left in this slot, such as its target and ticks.
    self = {};
    self.isAlive = true;
    self.type = type;
    self.team = player;
    self.state = eShooterStates::Birth;
    self.missileDamage = float(CalculateShooterMissileDamage(type, level, FIXUP_ArcherDamage)) * damageBoost;
    self.buildingDamage = float(getJavelinBuildingDamage(level)) * damageBoost;
    self.splashRadius = rules.splashRadiusCells;
    self.reloadTicks = rules.reloadTicks;
    self.ammunition = getAmmunition(type, level, player);
    const int slot = int(freeSlot - shooterList.begin());
    // `updateShooters()` stops at `m_end`, so it has to cover the highest slot in use.
    m_end = std::max(m_end, slot + 1);
    return slot;
}

// The position is set once here, whereas that of a troop's weapon is renewed with each update.
// `rateBoost` must be at least 1, because its fraction is dropped before the division: a boost of
// 2 turns 60 ticks into 30.
int ShooterManager::AddShooterToBuilding(eShooterType type, int thisBuilding, int level, float damageBoost,
                                         float rateBoost)
{
    BuildingManager& buildings = battleParent.buildingManager;
    const int player = buildings.getBuildingPlayer(thisBuilding);
    const int slot = addShooter(type, level, player, damageBoost);
    if (slot == 0) return 0;
    shooter& self = shooterList[slot];
    self.linkedBuilding = thisBuilding;
    self.spawnX = buildings.getBuildingMapX(thisBuilding);
    self.spawnY = buildings.getBuildingMapY(thisBuilding);
    self.reloadTicks /= int(rateBoost);  // the boost is 1 or 2
    self.range = calculateBuildingShooterRange(type, player);
    self.minRange = getShooterRules(type).buildingMinRangeCells;
    buildings.setRange(thisBuilding, self.range);
    return slot;
}

// Leaves the position to `prepareToAim()`, which copies it from the troop before the weapon aims.
// The range is also stored in the troop.
int ShooterManager::AddShooterToEntity(eShooterType type, int thisEntity)
{
    entity& owner = battleParent.entityManager.entityList[thisEntity];
    const int slot = addShooter(type, owner.level, owner.player, /*damageBoost=*/1);
    if (slot == 0) return 0;
    shooter& self = shooterList[slot];
    self.linkedEntity = thisEntity;
    self.range = owner.range = calculateTroopShooterRange(type);
    self.minRange = getShooterRules(type).troopMinRangeCells;
    return slot;
}

// Replaces the values calculated from type and level. A radius other than 0 turns the damage into
// splash damage in `fireMissile()`. The damage to buildings stays the same.
void ShooterManager::setDamageAndRadius(int thisShooter, float damage, float radius)
{
    shooterList[thisShooter].missileDamage = damage;
    shooterList[thisShooter].splashRadius = radius;
}

// Frees the slot for the next `addShooter()`. Slot 0 is ignored, so it can be passed for an owner
// without a weapon.
void ShooterManager::deleteshooter(int thisShooter)
{
    if (thisShooter > 0) shooterList[thisShooter] = {};
}

void ShooterManager::updateShooters()
{
    for (int thisShooter = 1; thisShooter < m_end; ++thisShooter)
        if (shooterList[thisShooter].isAlive) updateThisShooter(shooterList[thisShooter]);
}

void ShooterManager::updateThisShooter(shooter& self)
{
    // While the weapon can't aim, its state doesn't advance here, but the ticks that the states
    // compare against go on.
    if (prepareToAim(self)) {
        switch (self.state) {
        case eShooterStates::Birth: enterState(self, eShooterStates::Waiting); break;
        case eShooterStates::noTargetFound:
            // After a search fails at tick 100, the next one is possible from tick 121. A weapon
            // without ammunition stays in this state. `stateStartTick` isn't renewed, because the
            // states that are timed by it here are entered through `enterState()`.
            if (self.stateStartTick + kSearchPause < battleParent.director.gameTick && self.ammunition > 0)
                self.state = isPastCooldown(self) ? eShooterStates::LookingForTarget : eShooterStates::Waiting;
            break;
        case eShooterStates::Recharging: recharge(self); break;
        default:
            // Covers `Waiting` and `LookingForTarget`. When other weapons than the scorpio run out
            // of ammunition, they end up in `noTargetFound` and stay there.
            if (self.ammunition > 0) aimAndFire(self);
            else if (self.type == eShooterType::scorpianBolt) startRecharge(self);
            else clearTarget(self);
        }
    }
    // The permission to fire lasts for one update. `prepareToAim()` renews it for buildings; for
    // troops it has to be set again before a later update.
    self.linkReadyToFire = false;
}

/// Moves the weapon to its owner, the troop or building. Returns whether the weapon can aim now.
bool ShooterManager::prepareToAim(shooter& self)
{
    if (self.linkedBuilding > 0) {
        // Buildings have no loading movement to wait for, so only the cooldown delays their shots.
        self.linkReadyToFire = true;
        if (!battleParent.buildingManager.isBuildingSabotaged(self.linkedBuilding)) return true;
        clearTarget(self);
        if (self.type == eShooterType::scorpianBolt) {
            // This is repeated in each update during the sabotage, so the full recharge time only
            // counts from the last of them. `startRecharge()` has to follow `clearTarget()`, whose
            // state would otherwise replace `Recharging` and leave the scorpio without ammunition
            // for good.
            self.ammunition = 0;
            startRecharge(self);
        }
        return false;
    }
    const EntityManager& entities = battleParent.entityManager;
    const entity& owner = entities.entityList[self.linkedEntity];
    self.spawnX = owner.x;
    self.spawnY = owner.y;
    if (entities.canEntityFireMissile(self.linkedEntity)) return true;
    // Chiefs and sabotaged troops lose their target, all others keep it.
    const bool isChief = self.type == eShooterType::barbChief || self.type == eShooterType::italianChief;
    if (isChief || owner.sabotaged > 0) clearTarget(self);
    return false;
}

void ShooterManager::startRecharge(shooter& self)
{
    enterState(self, eShooterStates::Recharging);
    // Copies the tick that `enterState()` has just set, so the order matters.
    self.tickOfLastChunk = self.stateStartTick;
}

/// Regains the shots one by one, the first in half the time. They are displayed, but the scorpio doesn't shoot until it
/// has all of them.
void ShooterManager::recharge(shooter& self)
{
    const int tick = battleParent.director.gameTick;
    const int fullAmmunition = getShooterRules(self.type).ammunition;
    // If a scorpio held 3 shots, each would take 60 ticks. The first would appear 31 ticks after
    // the start, the second after 61 and the third after 122, and shooting would be possible again
    // after 181.
    const int ticksPerShot = kRechargeTicks / fullAmmunition;
    // Assigns the first shot instead of adding it, because this branch runs in many successive
    // updates.
    if (tick > self.stateStartTick + ticksPerShot / 2 && tick <= self.stateStartTick + ticksPerShot)
        self.ammunition = 1;
    else if (tick > ticksPerShot + self.tickOfLastChunk) {
        ++self.ammunition;
        self.tickOfLastChunk = tick;
    }
    if (tick <= self.stateStartTick + kRechargeTicks) return;
    // Sets the exact number, whatever the steps above have added up to.
    self.ammunition = fullAmmunition;
    enterState(self, eShooterStates::LookingForTarget);
}

// Keeps the present target while it is alive and searches only without one. `animStartTick` is set
// when a weapon that is ready finds a new target, or when the cooldown ends, so that the loading
// movement starts once per shot.
void ShooterManager::aimAndFire(shooter& self)
{
    const int tick = battleParent.director.gameTick;
    const bool aimsAtBuilding = selectBuildingTarget(self);
    if (!aimsAtBuilding && !hasEntityTarget(self)) {
        self.targetEntity = findShooterTarget(self);
        if (self.targetEntity == 0) return clearTarget(self);
        self.targetEntityID = battleParent.entityManager.getEntityID(self.targetEntity);
        if (self.state == eShooterStates::LookingForTarget) self.animStartTick = tick;
    }
    if (self.state == eShooterStates::Waiting) {  // until the weapon is loaded again
        // Reports the target even during the cooldown, so that `doesShooterHaveTarget()` is true
        // between shots.
        self.targetAquired = true;
        if (!isPastCooldown(self)) return;
        self.animStartTick = tick;
        self.state = eShooterStates::LookingForTarget;
    }
    // The range is only checked once the weapon is loaded, so a target may leave it and return in
    // the meantime. Siege engines are exempt: the scan can return one slightly out of range, which
    // would be dropped here and then found again.
    if (!aimsAtBuilding && !isTargetInRange(self)) return clearTarget(self);
    self.targetAquired = true;
    // The state stays `LookingForTarget`, so the next update comes back here with the same target
    // if it is still valid.
    if (!self.linkReadyToFire) return;  // the troop is still loading
    if (aimsAtBuilding) fireMissileAtBuilding(self);
    else fireMissile(self);
    self.missileFiredTick = tick;
    // Counts from 999 on never decrease.
    if (self.ammunition < kEndlessAmmunition) --self.ammunition;
    // The target is kept, so the next shot needs no new search if it is still alive.
    enterState(self, eShooterStates::Waiting);
}

/// Javelins prefer siege engines to troops, but keep a troop that is already their target. Returns whether the target
/// is a building.
bool ShooterManager::selectBuildingTarget(shooter& self)
{
    if (self.type != eShooterType::javalin) return false;
    const BuildingManager& buildings = battleParent.buildingManager;
    // Forgets a dead troop first. Below, a target troop therefore means a living one, which keeps
    // the javelin from switching to a siege engine.
    if (!hasEntityTarget(self)) self.targetEntity = self.targetEntityID = 0;
    if (self.targetBuilding > 0 && buildings.isBuildingAlive(self.targetBuilding, self.targetBuildingID)) return true;
    self.targetBuilding = self.targetBuildingID = 0;
    if (self.targetEntity > 0 || self.team != kAttacker) return false;  // only defenders have buildings
    self.targetBuilding = battleParent.scanZone.scanForClosestOBSBuilding(cellOf(self.spawnX, self.spawnY), self.range);
    if (self.targetBuilding == 0) return false;
    self.targetBuildingID = buildings.getBuildingId(self.targetBuilding);
    // During the cooldown the loading movement must not start yet; `aimAndFire()` starts it when
    // the cooldown ends.
    if (self.state == eShooterStates::LookingForTarget) self.animStartTick = battleParent.director.gameTick;
    return true;
}

// The ID tells the target from another troop that has taken over its slot.
bool ShooterManager::hasEntityTarget(const shooter& self) const
{
    return self.targetEntity > 0 &&
           battleParent.entityManager.isLinkedEntityAliveAndWell(self.targetEntity, self.targetEntityID);
}

bool ShooterManager::isTargetInRange(const shooter& self) const
{
    // X and Z span the ground, and Y is the height, which doesn't count. Both limits are
    // inclusive: with a range of 8 and a minimum of 2, squared distances from 4 to 64 are
    // accepted.
    const Vector3 target = battleParent.entityManager.getEntityPosition(self.targetEntity);
    const float distanceSquared = getDistanceSquared(self.spawnX, self.spawnY, target.X, target.Z);
    return distanceSquared <= float(self.range * self.range) && distanceSquared >= float(self.minRange * self.minRange);
}

// Searches around the weapon's cell, while `isTargetInRange()` measures from its exact position. A
// troop found here can therefore still be rejected there.
int ShooterManager::findShooterTarget(const shooter& self) const
{
    const CollisionManager& zones = battleParent.collisionZone;
    const Cell centre = cellOf(self.spawnX, self.spawnY);
    const int enemyTeam = PlayerManager::getEnemyTeam(self.team);
    return self.type == eShooterType::arrow
               ? zones.scanForClosestEntityPreferMissile(centre, self.range, enemyTeam, self.minRange)
               : zones.scanForClosestEntity(centre, self.range, enemyTeam, self.minRange);
}

// Also starts the search pause. Repeated calls, as during a sabotage, keep postponing the next
// search.
void ShooterManager::clearTarget(shooter& self)
{
    self.targetAquired = false;
    self.targetBuilding = self.targetBuildingID = 0;
    self.targetEntity = self.targetEntityID = 0;
    enterState(self, eShooterStates::noTargetFound);
}

// Restarts the time in the state, even if the weapon is already in it. Needed for `noTargetFound`
// and `Recharging`, which end after a number of ticks.
void ShooterManager::enterState(shooter& self, eShooterStates state)
{
    self.state = state;
    self.stateStartTick = battleParent.director.gameTick;
}

// With a damage of 40, a missile without a splash radius deals 40 directly, one with a radius
// deals 40 as splash damage only, and the pot of a fire tower carries 40 as both. A troop's weapon
// has no linked building and reads `obs` from entry 0 of `buildingList`, so that entry must exist.
void ShooterManager::fireMissile(shooter& self)
{
    const ShooterRules& rules = getShooterRules(self.type);
    const Vector3 target = battleParent.entityManager.getEntityPosition(self.targetEntity);
    const bool isFireTower = self.type == eShooterType::fireTowerArrow;
    const bool hasSplash = self.splashRadius != 0;
    battleParent.flyManager.spawnFly({
        .type = rules.missile,
        // Missiles with splash damage have no direct damage. Only the pot of a fire tower has both: it passes the
        // direct damage on to the fire on the ground.
        .damage = hasSplash && !isFireTower ? 0 : self.missileDamage,
        .x = self.spawnX,
        .y = self.spawnY,
        .heightOfset = rules.launchHeight,
        .target = {target.X, target.Y + rules.aimHeight, target.Z},
        .targetEntity = self.targetEntity,
        .splashDamage = hasSplash ? self.missileDamage : 0,
        .splashRadius = self.splashRadius,
        .obsAttacker = battleParent.buildingManager.buildingList[self.linkedBuilding].obs,
    });
}

// Uses the separate damage for buildings and no splash damage, so `setDamageAndRadius()` has no
// effect on these shots.
void ShooterManager::fireMissileAtBuilding(shooter& self)
{
    const ShooterRules& rules = getShooterRules(self.type);
    const Vector3 target = battleParent.buildingManager.getBuildingPosition(self.targetBuilding);
    battleParent.flyManager.spawnFly({
        .type = rules.missile,
        .damage = self.buildingDamage,
        .x = self.spawnX,
        .y = self.spawnY,
        .heightOfset = rules.launchHeight,
        .target = {target.X, target.Y + rules.aimHeight, target.Z},
        .targetBuilding = self.targetBuilding,
    });
}

// A weapon without ammunition reports no target, even if it still has one.
bool ShooterManager::doesShooterHaveTarget(int thisShooter) const
{
    return shooterList[thisShooter].ammunition > 0 && shooterList[thisShooter].targetAquired;
}

// Unlike `clearTarget()`, this keeps the state, so no search pause follows, and it keeps a target
// building. The old ID can stay, because `hasEntityTarget()` checks the slot first.
void ShooterManager::stopShooting(int thisShooter)
{
    shooterList[thisShooter].targetAquired = false;
    shooterList[thisShooter].targetEntity = 0;
}

// Prolongs a state that is timed: a weapon in `noTargetFound` pauses for another 20 ticks, and a
// recharging scorpio needs its full time again.
void ShooterManager::SetShooterStateStartTickToGameTick(int thisShooter)
{
    shooterList[thisShooter].stateStartTick = battleParent.director.gameTick;
}

// Ends a search pause early, but not the cooldown, which counts from the last shot. Once that is
// over, the loading movement starts anew.
void ShooterManager::SetToWaitingState(int thisShooter)
{
    enterState(shooterList[thisShooter], eShooterStates::Waiting);
}

bool ShooterManager::isPastCooldown(const shooter& self) const
{
    // After a shot at tick 100 with a reload time of 30, this is true from tick 131.
    return self.missileFiredTick + self.reloadTicks < battleParent.director.gameTick;
}

bool ShooterManager::IsShooterPastCooldown(int thisShooter) const { return isPastCooldown(shooterList[thisShooter]); }

bool ShooterManager::IsShooterPastAnimatonLoadDelay(int thisShooter) const
{
    // If aiming began at tick 100, this is true from tick 141.
    return shooterList[thisShooter].animStartTick + kLoadTicks < battleParent.director.gameTick;
}

bool ShooterManager::ShouldShootersEntitySwitchToFireAtTarget(int thisShooter) const
{
    // If aiming began at tick 100, this is true from tick 161, 20 ticks after the load delay has
    // passed.
    return shooterList[thisShooter].animStartTick + kShotTicks < battleParent.director.gameTick;
}

}
