// Damage and healing of single troops and of all troops around a point.

#include "battle/simulation/Simulation.h"

#include <algorithm>
#include <cmath>

namespace battle {

/// Must visit troops in the order of their slots, which determines whose shields are raised and who dies first.
template <class Visit> void EntityManager::forEachInRadius(float mapX, float mapY, float radius, Visit&& visit)
{
    // Slot 0 stands for no troop, and `maxEntities` is one past the last slot visited.
    for (int thisEntity = 1; thisEntity < maxEntities; ++thisEntity) {
        entity& troop = entityList[thisEntity];
        // Dying troops must be left out, otherwise applyHit() would kill them again and take them
        // out of their cohort and the collision map a second time.
        if (isLinkedEntityDying(thisEntity)) continue;
        if (getDistanceSquared(mapX, mapY, troop.x, troop.y) <= radius * radius) visit(thisEntity, troop);
    }
}

/// The first missile that hits a troop with ready shields raises the shields of its whole cohort.
bool EntityManager::absorbedByShields(const entity& target)
{
    // `target` refers to the live troop, so the state is read again after the cohort has reacted.
    // Whatever it is, anything but kNoShields absorbs the hit.
    if (target.shielded == kShieldsReady) battleParent.unitManager.shieldsTriggered(target.unitBrain);
    return target.shielded != kNoShields;
}

/// Returns whether the troop is still alive.
bool EntityManager::applyHit(int thisEntity, float damage)
{
    constexpr int kDamageTicks = 8;
    entity& self = entityList[thisEntity];
    self.HPs -= damage;
    // Further hits don't restart the time while it is still running.
    if (self.takenDamage == 0) self.takenDamage = kDamageTicks;
    if (self.HPs > 0) return true;
    // Keeps getHealthPercent() right: it returns 0 only for exactly 0, and would report a negative
    // value as 1 percent.
    self.HPs = 0;
    killOffEntity(thisEntity);
    return false;
}

void EntityManager::killOffEntity(int thisEntity)
{
    entity& self = entityList[thisEntity];
    // Needs the position under which the troop is registered, or entries would stay behind in its
    // cells.
    battleParent.collisionZone.removeEntityFromCollisionMap(thisEntity, self.x, self.y, self.player);
    battleParent.unitManager.removeEntityFromUnit(self.unitBrain, thisEntity);
    enterState(self, eStates::death);
    stopMove(thisEntity);
}

// Melee blows ignore shields but are weakened by a formation, while other hits must first get past
// the shields and are then scaled by the troop's multipliers. The result is true if the troop
// lives on, also when its shields took the hit, and false if it dies or was no valid target.
bool EntityManager::damageThisEntity(int thisEntity, int Id, const Hit& hit)
{
    entity& self = entityList[thisEntity];
    // The slot may hold another troop by the time the hit arrives, which the ID reveals.
    if (thisEntity < 1 || self.Id != Id || self.state == eStates::death) return false;

    float damage = hit.damage;
    if (hit.melee) {
        constexpr float kFormationProtection = 0.5f;
        if (self.inFormation) damage *= kFormationProtection;
        // A knifeman's blast is set off either here, by his own blow, or below, by a missile that
        // hits him.
        if (entityList[hit.attackerEntity].knifemanTrigger) knifemanBlast(hit.attackerEntity);
    } else {
        // Comes before the shields, so the blast goes off even if they absorb the missile.
        if (hit.flyCanTriggerKnifemen && self.knifemanTrigger) knifemanBlast(thisEntity);
        if (absorbedByShields(self)) return true;
        // The two multipliers are never combined; `obsDamage` takes precedence.
        if (hit.obsDamage) damage *= self.parameters.OBSMultiplier;
        else if (hit.specialMissile) damage *= self.parameters.IncomingMissileMultiplier;
    }
    return applyHit(thisEntity, damage);
}

/// Once in a battle the knifemen of a cohort hit all enemies around it.
void EntityManager::knifemanBlast(int thisEntity)
{
    constexpr float kBlastRadius = 8.5f;
    constexpr float kMarkerRadius = 8;
    constexpr float kMarkerSeconds = 2;
    entity& self = entityList[thisEntity];
    const unitBrain& cohort = battleParent.unitManager.unitBrainList[self.unitBrain];
    // The blast is centred on the cohort, not on the knifeman who set it off.
    const float x = cohort.x;
    const float y = cohort.y;
    // Cleared before the damage is dealt, as damageThisEntity() starts a blast wherever this flag
    // is set.
    self.knifemanTrigger = false;
    battleParent.unitManager.clearKnifemanStatus(self.unitBrain);
    // In spite of its name, this function hits the given team, here the attackers.
    damageAllEntitiesInRadiusDefendersOnly(x, y, kBlastRadius, self.knifemanDamage, kAttacker);
    // The display moves this marker by half a cell, as it does for traps, whose position is the corner of a cell.
    battleParent.flyManager.spawnMarker(eFlyType::knifemanEffect, x - 0.5f, y - 0.5f, kMarkerRadius, kMarkerSeconds);
}

void EntityManager::damageAllEntitiesInRadius(float mapX, float mapY, float radius, float damage)
{
    // Hits both teams with the same damage, without any multiplier of the troop.
    forEachInRadius(mapX, mapY, radius, [&](int thisEntity, const entity& troop) {
        if (!absorbedByShields(troop)) applyHit(thisEntity, damage);
    });
}

/// Hits only the troops of `testTeam`, which can also be the attackers.
void EntityManager::damageAllEntitiesInRadiusDefendersOnly(float mapX, float mapY, float radius, float damage,
                                                           int testTeam)
{
    forEachInRadius(mapX, mapY, radius, [&](int thisEntity, const entity& troop) {
        if (troop.player != testTeam) return;
        // If the flag is set, shields aren't even asked, so this hit doesn't raise them either.
        if (FIXUP_ChargeOverridesShields || !absorbedByShields(troop)) applyHit(thisEntity, damage);
    });
}

void EntityManager::damageAllEntitiesInRadiusArrowVolley(float mapX, float mapY, float radius, float damage)
{
    const auto factorFor = [&](const entity& troop) {
        // The tutorial replaces the troops' own multipliers with fixed ones: an arrow volley of 40
        // takes 20 from a captain and 40 from others.
        if (!battleParent.director.ftueBattle) return troop.parameters.arrowVolleyMultipier;
        return troop.type == eEntType::Captain ? 0.5f : 1.0f;
    };
    forEachInRadius(mapX, mapY, radius, [&](int thisEntity, const entity& troop) {
        if (!absorbedByShields(troop)) applyHit(thisEntity, factorFor(troop) * damage);
    });
}

/// Shields don't protect against fire and caltrops.
void EntityManager::damageAllEntitiesInRadiusFirePot(float mapX, float mapY, float radius, float damage)
{
    forEachInRadius(mapX, mapY, radius, [&](int thisEntity, const entity& troop) {
        // A multiplier of 0 makes a troop immune. Without the test, applyHit() would still mark it
        // as just hit.
        if (const float harm = troop.parameters.firepotMultiplier * damage; harm > 0) applyHit(thisEntity, harm);
    });
}

void EntityManager::damageAllEntitiesInRadiusCaltrop(float mapX, float mapY, float radius, float damage)
{
    forEachInRadius(mapX, mapY, radius, [&](int thisEntity, const entity& troop) {
        if (const float harm = troop.parameters.caltropMultiplier * damage; harm > 0) applyHit(thisEntity, harm);
    });
}

void EntityManager::damageAllEntitiesInRadiusOBS(float mapX, float mapY, float radius, float damage)
{
    forEachInRadius(mapX, mapY, radius, [&](int thisEntity, const entity& troop) {
        // Shields come first, so ready shields are raised even by a hit that would do the troop no
        // harm.
        if (absorbedByShields(troop)) return;
        if (const float harm = troop.parameters.OBSMultiplier * damage; harm > 0) applyHit(thisEntity, harm);
    });
}

// In the next three functions `rally`, `heal` and `sabotageDuration` are numbers of ticks.
void EntityManager::rallyAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius, int rally,
                                             float effect)
{
    forEachInRadius(mapX, mapY, radius, [&](int, entity& troop) {
        if (troop.player != thisPlayer) return;
        // A new rally replaces the old one instead of adding to it, even if it is weaker or
        // shorter. Healing and sabotage below work the same way.
        troop.rally = rally;
        troop.rallyEffect = effect;
    });
}

void EntityManager::healAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius, int heal,
                                            float effect)
{
    forEachInRadius(mapX, mapY, radius, [&](int, entity& troop) {
        if (troop.player != thisPlayer) return;
        // Only notes the effect; the hit points rise in healThisEntity().
        troop.heal = heal;
        troop.healEffect = effect;
    });
}

void EntityManager::sabotageAllEntitiesInRadius(float mapX, float mapY, int thisPlayer, float radius,
                                                int sabotageDuration)
{
    forEachInRadius(mapX, mapY, radius, [&](int, entity& troop) {
        if (troop.player == thisPlayer) troop.sabotaged = sabotageDuration;
    });
}

void EntityManager::knockbackMovingAttackers(float mapX, float mapY, float radius)
{
    forEachInRadius(mapX, mapY, radius, [&](int, entity& troop) {
        const float distance = std::sqrt(getDistanceSquared(mapX, mapY, troop.x, troop.y));
        if (!isMoving(troop.state) || troop.player == kDefender || distance == 0)
            return;  // at 0 there is no direction to fly to
        constexpr float kBlastSpeed = 0.1f;
        troop.PushSpeed = kBlastSpeed;
        // Dividing by the distance gives a direction of length 1, so that `PushSpeed` alone sets
        // the speed. A troop 3 cells right of and 4 below the blast is 5 away and gets 0.6 and
        // 0.8.
        troop.xPushForce = (troop.x - mapX) / distance;
        troop.yPushForce = (troop.y - mapY) / distance;
    });
}

void EntityManager::healThisEntity(entity& self)
{
    // The last step is cut off at the maximum: 95 of 100 with an effect of 10 becomes 100. The
    // condition leaves a troop above its maximum as it is, which std::min() alone would pull down.
    if (self.HPs < self.parameters.maxHPs) self.HPs = std::min(self.HPs + self.healEffect, self.parameters.maxHPs);
}

int EntityManager::getHealthPercent(int thisEntity) const
{
    const float hitPoints = entityList[thisEntity].HPs;
    const float maxHPs = entityList[thisEntity].parameters.maxHPs;
    if (hitPoints == maxHPs) return 100;
    if (hitPoints == 0) return 0;
    // At least 1 for a living troop: 3 of 1000 hit points would otherwise be shown as 0. Fractions
    // are dropped, so 999 of 1000 gives 99.
    return std::max(1, int((hitPoints * 100) / maxHPs));
}

void EntityManager::followonDeaths(int thisEntity)
{
    // Director::followOn() simply counts upwards, so it can pass the last slot or name a troop
    // that has already fallen.
    if (thisEntity >= maxEntities || isLinkedEntityDying(thisEntity)) return;
    entity& self = entityList[thisEntity];
    if (self.player != kDefender) return;
    // Shields could otherwise absorb the deadly hit below.
    self.shielded = kNoShields;
    constexpr float kDeadlyDamage = 1'000'000;
    // Takes the usual path for damage, so the troop also leaves its cohort and the collision map.
    damageThisEntity(thisEntity, self.Id, {.damage = kDeadlyDamage});
}

void EntityManager::faceTheEnemy(entity& self, int enemy)
{
    const entity& opponent = entityList[enemy];
    self.desiredFacing = getAngleToPoint(opponent.x - self.x, opponent.y - self.y);
    self.facing = rotateToNewfacing(self.facing, self.desiredFacing, self.parameters.rotationSpeed);
}

void EntityManager::faceThisBuilding(entity& self, int thisBuilding)
{
    const BuildingManager& buildings = battleParent.buildingManager;
    // Turns the troop at once, without the rotation speed that faceTheEnemy() uses, and leaves
    // `desiredFacing` unchanged.
    self.facing = getAngleToPoint(buildings.getBuildingMapX(thisBuilding) - self.x,
                                  buildings.getBuildingMapY(thisBuilding) - self.y);
}

}
