// The behaviour of buildings in each tick, and their destruction.

#include "battle/simulation/Simulation.h"

namespace battle {
namespace {

constexpr int kTrapPeriod = 31;   // ticks between two searches for a target, and between two hits of caltrops
constexpr int kCaltropsHits = 6;  // getCaltropsDamage() is the damage of six hits

constexpr int kHidden = 0;  // `buildingState` of a trap that hasn't been triggered
constexpr int kSprung = 1;  // `buildingState` of triggered caltrops

}

void BuildingManager::updateBuildings()
{
    for (int thisBuilding = 1; thisBuilding < maxBuildings; ++thisBuilding) {
        building& self = buildingList[thisBuilding];
        if (!self.isAlive) continue;
        if (self.sabotageScreened > 0) --self.sabotageScreened;  // remaining ticks of sabotage
        switch (self.type) {
        case eBuildings::wall1: break;
        case eBuildings::firepot: updateFirepotBuilding(thisBuilding); break;
        case eBuildings::caltrops: UpdateCaltropsBuilding(thisBuilding); break;
        default: updateTowerOrSiegeBuilding(thisBuilding);
        }
    }
}

/// A building gets its shooter in the first tick. After that the shooter does everything.
void BuildingManager::updateTowerOrSiegeBuilding(int thisBuilding)
{
    building& self = buildingList[thisBuilding];
    if (self.armed) return;
    self.armed = true;
    self.shooter = battleParent.shooterManager.AddShooterToBuilding(
        GetShooterTypeFromBuildingType(self.type), thisBuilding, self.level, self.damageBoost, self.rateBoost);
    if (self.type == eBuildings::firetower && self.shooter > 0)
        battleParent.shooterManager.setDamageAndRadius(
            self.shooter, getFirepotDamage(self.level) / kFireBursts * self.damageBoost, kFireRadius);
}

void BuildingManager::updateFirepotBuilding(int thisBuilding)
{
    building& self = buildingList[thisBuilding];
    const auto x = float(self.x);
    const auto y = float(self.y);
    if (self.buildingState == kHidden) {
        if (++self.updateClock < kTrapPeriod) return;
        self.updateClock = 0;
        // Enemies are looked for around the centre of the cell, but the fire spreads from its upper left corner:
        // recorded battles depend on it.
        if (battleParent.collisionZone.scanForTriggerEntity(x + 0.5f, y + 0.5f, kFireRadius, kAttacker))
            triggerFirepot(thisBuilding);
        return;
    }
    if (--self.updateClock > 0) return;  // until the next burst
    const bool isBurntOut = self.buildingState > kFireBursts;
    if (isBurntOut) return destroyBuilding(thisBuilding);
    EntityManager& entities = battleParent.entityManager;
    entities.damageAllEntitiesInRadiusFirePot(x, y, kFireRadius,
                                              getFirepotDamage(self.level) / kFireBursts * self.damageBoost);
    const bool isFirstBurst = self.buildingState == 1;
    if (isFirstBurst) entities.knockbackMovingAttackers(x, y, kFireRadius);
    self.updateClock = kFirePeriod;
    ++self.buildingState;
}

bool BuildingManager::isBuildingUntriggeredFirepot(int thisBuilding) const
{
    const building& structure = buildingList[thisBuilding];
    return structure.isAlive && structure.type == eBuildings::firepot && structure.buildingState == kHidden;
}

void BuildingManager::triggerFirepot(int thisBuilding)
{
    if (!isBuildingUntriggeredFirepot(thisBuilding)) return;
    building& self = buildingList[thisBuilding];
    self.buildingState = 1;  // number of the next burst of fire
    self.updateClock = kFirePeriod;
    self.flyID = battleParent.flyManager.spawnMarker(eFlyType::firePotVis, float(self.x), float(self.y), kFireRadius,
                                                     kFireBursts * kSecondsPerBurst);
}

void BuildingManager::triggerFirepotsInArea(float centreX, float centreY, float radius)
{
    for (int thisBuilding = 1; thisBuilding < maxBuildings; ++thisBuilding) {
        const building& structure = buildingList[thisBuilding];
        if (getDistanceSquared(centreX, centreY, float(structure.x), float(structure.y)) <= radius * radius)
            triggerFirepot(thisBuilding);
    }
}

void BuildingManager::UpdateCaltropsBuilding(int thisBuilding)
{
    building& self = buildingList[thisBuilding];
    if (++self.updateClock < kTrapPeriod) return;
    self.updateClock = 0;
    if (self.buildingState == kSprung) {
        // The hits are around the upper left cell, not the centre: recorded battles depend on it.
        battleParent.entityManager.damageAllEntitiesInRadiusCaltrop(float(self.x), float(self.y), kCaltropsRadius,
                                                                    getCaltropsDamage(self.level) / kCaltropsHits *
                                                                        self.damageBoost);
        return;
    }
    const auto x = float(self.x + 1);
    const auto y = float(self.y + 1);
    if (!battleParent.collisionZone.scanForTriggerEntity(x, y, kCaltropsRadius, kAttacker)) return;
    constexpr int kMaxMarkerSeconds = 30;
    // The marker exists for `slowTicks` seconds, not ticks: recorded battles depend on it.
    const int slowTicks = int(getCaltropsSlowSeconds(self.level) * kTicksPerSecond);
    self.flyID = battleParent.flyManager.spawnMarker(eFlyType::caltropsVis, x, y, kCaltropsRadius,
                                                     float(std::min(slowTicks, kMaxMarkerSeconds)));
    self.buildingState = kSprung;
}

void BuildingManager::setSabotage(int thisBuilding, int sabotageDuration)
{
    if (thisBuilding > 0 && CanBattleBuildingTypeBeSabotaged(buildingList[thisBuilding].type))
        buildingList[thisBuilding].sabotageScreened = sabotageDuration;
}

void BuildingManager::destroyBuilding(int thisBuilding)
{
    building& self = buildingList[thisBuilding];
    battleParent.shooterManager.deleteshooter(self.shooter);
    battleParent.flyManager.killFly(self.flyID);
    battleParent.gameMap.removeBuildingFromMap(self.x, self.y, getBuildingSize(self.type));
    battleParent.scanZone.removeBuildingFromCollisionZone(thisBuilding, {self.x, self.y});
    self = {};
}

bool BuildingManager::applyHit(int thisBuilding, float damage)
{
    building& self = buildingList[thisBuilding];
    self.HPs -= damage;
    if (self.HPs <= 0) {
        destroyBuilding(thisBuilding);
        return false;
    }
    self.damageLevel = kFullDamage - getPercent(self.HPs, self.maxHPs);
    return true;
}

bool BuildingManager::damageThisBuilding(int thisBuilding, int thisBuildingID, float buildingDamage, float obsDamage)
{
    return thisBuilding > 0 && isBuildingAlive(thisBuilding, thisBuildingID) &&
           applyHit(thisBuilding, buildingList[thisBuilding].obs ? obsDamage : buildingDamage);
}

void BuildingManager::damageAllBuildingsInRadiusCatapultVolley(float mapX, float mapY, float radius, float damage)
{
    constexpr float kWallShare = 0.75f;
    constexpr float kScorpioShare = 0.25f;
    for (int thisBuilding = 1; thisBuilding < maxBuildings; ++thisBuilding) {
        const building& structure = buildingList[thisBuilding];
        if (!structure.isAlive || isTrap(structure.type)) continue;
        const float distanceSquared =
            getDistanceSquared(mapX, mapY, getBuildingMapX(thisBuilding), getBuildingMapY(thisBuilding));
        if (distanceSquared > radius * radius) continue;
        float hit = damage;
        if (structure.type == eBuildings::wall1) hit = damage * kWallShare;
        if (structure.type == eBuildings::scorpio) hit = damage * kScorpioShare;
        applyHit(thisBuilding, hit);
    }
}

/// Each call damages some buildings: at first only the last ones of the list, after half of the time all.
void BuildingManager::followonDeaths(int totalTime, int curTime)
{
    if (totalTime < 1) return;
    int firstCollapsing = 1;
    if (curTime <= totalTime / 2) {
        const float share = float(curTime) / (float(totalTime) * 0.5f);
        firstCollapsing = maxBuildings - int(share * float(maxBuildings)) + 1;
    }
    for (int thisBuilding = firstCollapsing; thisBuilding < maxBuildings; ++thisBuilding) {
        const building& structure = buildingList[thisBuilding];
        // Enough to destroy an undamaged building in half of the time.
        const auto damage = float(2 * int(structure.maxHPs / float(totalTime)) + 2);
        damageThisBuilding(thisBuilding, structure.Id, /*buildingDamage=*/damage, /*obsDamage=*/damage);
    }
}

}
