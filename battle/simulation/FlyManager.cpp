/*
 * Keeps the missiles, volley shots and effect markers of a battle in a fixed table of slots and
 * moves them on with each updateFlies() call. An object's type selects its update function; its
 * state and the tick in which that state began decide when it flies, hits, fades and gives up its
 * slot. Missiles pass their damage to the entity and building managers on impact, whereas volley
 * shots cause none here. A broken fire pot spawns further objects into the same table. Resetting
 * an object to its default value frees its slot for spawnFly().
 */
#include "battle/simulation/FlyManager.h"

#include "base/Find.h"
#include "battle/simulation/Simulation.h"

#include <algorithm>

namespace battle {
namespace {

constexpr int kFadeTicks = 15;
// How long a missile flies on after its hit before it fades
constexpr int kSpentArrowTicks = 2;
constexpr int kSpentFireballTicks = 1;
constexpr float kMarkerHeight = 3;
constexpr int kBoulderTicks = 10;  // how long the boulder of a volley lies before it fades

// Cells per tick
constexpr float kFireballSpeed = 0.075f;
constexpr float kFirepotSpeed = 0.0375f;
constexpr float kArrowSpeed = 0.3f;
constexpr float kArrowVolleySpeed = 0.6f;
constexpr float kArtillaryVolleySpeed = 0.8f;

/// The change of height on an arc: up in its first half, ever more slowly, and down in its second, ever faster.
float climbAt(int percent)
{
    // The result is a factor for the speed: 2 at 0 percent, 1 at 25, 0 at 50, -1 at 75 and -2 at
    // 100. The halves mirror each other, so the climb and the fall of the arc roughly cancel out.
    constexpr float kFall = -0.04f;
    return percent < 50 ? float(percent) * kFall + 2 : float(percent - 50) * kFall;
}

/// The missiles stand at the end of eFlyType: first those that fly like arrows, then fireballs.
eFlyType behaviourOf(eFlyType type)
{
    // Rests on the order of the enumerators: a new kind of arrow has to stand before
    // fireball_Onagar, a new fireball after it.
    if (type < eFlyType::missile_ArcherArrow) return type;
    return type < eFlyType::fireball_Onagar ? eFlyType::arrow : eFlyType::fireball;
}

bool isVolley(const fly& self) { return self.type == eFlyType::arrowVolley || self.type == eFlyType::artillaryVolley; }

// Z is the map's y and Y is the height, which doesn't count: a missile high above its target can
// be at distance 0.
float distanceToTarget(const fly& self) { return getLongestDistance(self.x, self.y, self.target.X, self.target.Z); }

}

int FlyManager::spawnFly(const FlySpawn& spawn)
{
    // The ID is used up even if no slot is free. The caller can't tell the difference, but
    // killFly() then simply finds no match.
    const int unique = uniqueID++;
    const auto freeSlot = std::ranges::find(flyList.begin() + 1, flyList.end(), false, &fly::isAlive);
    if (freeSlot == flyList.end()) return unique;
    // Grows to cover the slot and isn't lowered when slots become free, so loops up to m_end must
    // skip dead objects.
    m_end = std::max(m_end, int(freeSlot - flyList.begin()) + 1);

    fly& self = *freeSlot;
    self = {spawn};
    self.isAlive = true;
    self.unique = unique;
    self.type = behaviourOf(spawn.type);
    self.displayType = spawn.type;
    enterState(self, eStates::birth);
    const Cell cell = cellOf(spawn.x, spawn.y);
    self.height = battleParent.gameMap.getMapHeight(cell.x, cell.y) + spawn.heightOfset;
    // The slot may belong to another troop or building by the time of the hit, so the ID of its
    // present occupant is kept as well.
    if (self.targetEntity > 0) self.targetEntityID = battleParent.entityManager.getEntityID(self.targetEntity);
    if (self.targetBuilding > 0)
        self.targetBuildingID = battleParent.buildingManager.getBuildingId(self.targetBuilding);

    const bool isFlying = self.type == eFlyType::arrow || self.type == eFlyType::fireball || isVolley(self);
    if (isFlying) self.radius = 0.5f;
    // The direction is fixed here and not corrected in flight. It needs the final height, since an
    // arrow gets its descent from it.
    self.forward = Normalize(self.target - Vector3{self.x, self.height, self.y});
    self.facing = getAngleToPoint(self.target.X - self.x, self.target.Z - self.y);
    self.targetInitialDistance = distanceToTarget(self);
    return unique;
}

int FlyManager::spawnMarker(eFlyType type, float x, float y, float radius, float lifeTime, float damage)
{
    return spawnFly({.type = type,
                     .damage = damage,
                     .radius = radius,
                     .lifeTime = lifeTime,
                     .x = x,
                     .y = y,
                     .target = {x, kMarkerHeight, y}});
}

void FlyManager::killFly(int uniqueID)
{
    auto* found = findWhere(flyList, [&](const fly& object) { return object.isAlive && object.unique == uniqueID; });
    if (!found) return;
    // The slot isn't freed at once: a marker's update function finds this state and lets the
    // marker fade first.
    enterState(*found, eStates::forcedDeath);
    found->lifeTime = 0;
}

void FlyManager::enterState(fly& self, eStates state)
{
    // Restarts the time that isLifeTimeOver() and isStateOlderThan() measure. Where `state` is
    // assigned directly, the old start keeps counting.
    self.state = state;
    self.stateStartTime = battleParent.director.gameTick;
}

bool FlyManager::isLifeTimeOver(const fly& self) const
{
    // The comparison is strict: a lifetime of 0 that starts in tick 50 is over from tick 51 on.
    return self.lifeTime * kTicksPerSecond + float(self.stateStartTime) < float(battleParent.director.gameTick);
}

bool FlyManager::isStateOlderThan(const fly& self, int ticks) const
{
    return self.stateStartTime + ticks < battleParent.director.gameTick;
}

// m_end is read again in each pass because burnGround() can raise it. Spawning doesn't resize the
// table, so the reference to the object being updated stays valid.
void FlyManager::updateFlies()
{
    // Objects created during this loop are still updated in this tick if their slot comes later.
    for (int thisFly = 1; thisFly < m_end; ++thisFly)
        if (flyList[thisFly].isAlive) updateThisFly(flyList[thisFly]);
}

void FlyManager::updateThisFly(fly& self)
{
    switch (self.type) {
    case eFlyType::arrow:
    case eFlyType::fireball: updateMissile(self); break;
    case eFlyType::arrowVolley:
    case eFlyType::artillaryVolley: updateVolley(self); break;
    case eFlyType::deployInfantry:
    case eFlyType::deployCavalry:
    case eFlyType::deployMissile:
    case eFlyType::deploySapper:
    case eFlyType::deployAll: updateDeployMarker(self); break;
    case eFlyType::invisibleDamage: updateDamageFly(self); break;
    default: updateMarker(self);
    }
}

void FlyManager::updateMissile(fly& self)
{
    const bool isArrow = self.type == eFlyType::arrow;
    // Flying arrows are in the state `waitForStart`, flying fireballs in `working`: recorded battles depend on it.
    if (self.state == eStates::birth) self.state = isArrow ? eStates::waitForStart : eStates::working;
    // An arrow that hits in tick 100 changes to `destroy` in tick 103 and frees its slot in tick
    // 119; a fireball does so in ticks 102 and 118.
    const int spentTicks = isArrow ? kSpentArrowTicks : kSpentFireballTicks;
    if (self.state == eStates::death && isStateOlderThan(self, spentTicks)) enterState(self, eStates::destroy);
    if (self.state == eStates::destroy && isStateOlderThan(self, kFadeTicks)) {
        self = {};
        return;
    }
    float speed = kFireballSpeed;
    if (self.displayType == eFlyType::fireball_TowerFirepot) speed = kFirepotSpeed;
    if (isArrow) speed = kArrowSpeed;
    adjustFlyPosition(self, speed);  // also beyond the target, while it fades
    // A missile that has hit keeps moving but is no longer tested, so it can't cause its damage
    // twice.
    if (self.state == eStates::waitForStart || self.state == eStates::working) collisionDetection(self);
}

void FlyManager::updateVolley(fly& self)
{
    const bool isArrow = self.type == eFlyType::arrowVolley;
    if (self.state == eStates::destroy) {
        if (isStateOlderThan(self, kFadeTicks)) self = {};
    } else if (self.state == eStates::death) {
        if (isArrow || isStateOlderThan(self, kBoulderTicks)) enterState(self, eStates::destroy);
    } else {
        self.state = isArrow ? eStates::waitForStart : eStates::working;
        adjustFlyPosition(self, isArrow ? kArrowVolleySpeed : kArtillaryVolleySpeed);
        // A step of at most 0.8 cells can't jump over this range. The shot is then put exactly on
        // its target and rests there while it fades.
        if (distanceToTarget(self) > 1) return;
        self.x = self.target.X;
        self.height = self.target.Y;
        self.y = self.target.Z;
        enterState(self, eStates::death);
    }
}

/// When their time is over, the markers of powers fade in the state `death`, all others in `destroy`.
void FlyManager::updateMarker(fly& self)
{
    const bool isPower =
        self.type == eFlyType::rally || self.type == eFlyType::heal || self.type == eFlyType::sabotageEffect;
    if (self.state == eStates::birth) {
        if (isLifeTimeOver(self)) enterState(self, eStates::death);
    } else if (isPower || self.state == eStates::destroy) {
        if (isStateOlderThan(self, kFadeTicks)) self = {};
    } else {
        enterState(self, eStates::destroy);
    }
}

/// The time starts with the attacker's first troop.
void FlyManager::updateDeployMarker(fly& self)
{
    switch (self.state) {
    case eStates::birth:
        // While no troop has been placed, the start moves along with the current tick. Assigning
        // `working` directly keeps the last of these starts, from which the lifetime then counts.
        if (battleParent.director.firstTroopPlaced) self.state = eStates::working;
        else self.stateStartTime = battleParent.director.gameTick;
        break;
    case eStates::working:
        if (isLifeTimeOver(self)) enterState(self, eStates::death);
        break;
    case eStates::destroy:
        if (isStateOlderThan(self, kFadeTicks)) self = {};
        break;
    default:  // the time is over, or killFly() has ended it
        if (isStateOlderThan(self, kFadeTicks)) enterState(self, eStates::destroy);
    }
}

void FlyManager::updateDamageFly(fly& self)
{
    // Tested first, so that the object is removed in the update after its damage instead of
    // striking again.
    if (self.state == eStates::death) self = {};
    else if (isLifeTimeOver(self)) {
        self.state = eStates::death;
        battleParent.entityManager.damageAllEntitiesInRadiusFirePot(self.x, self.y, self.radius, self.damage);
    }
}

/// Arrows fly straight to their target, fireballs in an arc. The missiles of a volley do both: the arc is added to the
/// straight line.
void FlyManager::adjustFlyPosition(fly& self, float speed)
{
    float climb = self.forward.Y;
    if (self.type != eFlyType::arrow) {
        if (self.type == eFlyType::fireball) climb = 0;
        // With 10 cells at the start and 7.5 remaining, 25 percent are travelled, climbAt() gives
        // 1, and a fireball with speed 0.075 rises by 0.075. An initial distance of 0 counts as
        // fully travelled.
        const float remaining = getPercent(distanceToTarget(self), self.targetInitialDistance);
        int travelled = std::clamp(int(100 - remaining), 0, 100);
        // Beyond the target the distance grows again, which would lead back up the arc. At 100 the
        // missile keeps falling.
        if (travelled < self.lastParabolicTravelled) travelled = 100;  // the target has been passed
        self.lastParabolicTravelled = travelled;
        self.height = climbAt(travelled) * speed + self.height;
    }
    self.x += self.forward.X * speed;
    self.height += climb * speed;
    self.y += self.forward.Z * speed;
}

void FlyManager::collisionDetection(fly& self)
{
    if (self.displayType == eFlyType::fireball_TowerFirepot) {
        if (self.height <= 0) burnGround(self);
        return;
    }
    if (self.height <= 0) {  // hit the ground before the target
        enterState(self, eStates::death);
        return;
    }
    constexpr float kHitDistance = 0.3f;
    const bool isOnLeftEdge = self.target.X <= 0;  // hit from any distance: recorded battles depend on it
    // With at most 0.3 cells per tick, a missile can't skip this zone, which reaches 0.3 cells to
    // either side of the target.
    if (!isOnLeftEdge && distanceToTarget(self) > kHitDistance) return;

    EntityManager& entities = battleParent.entityManager;
    const eFlyType type = self.displayType;
    if (self.damage > 0 && self.targetEntity > 0) {
        enterState(self, eStates::death);
        entities.damageThisEntity(
            self.targetEntity, self.targetEntityID,
            {.damage = self.damage,
             .obsDamage = self.obsAttacker,
             .specialMissile = type == eFlyType::missile_ArcherArrow || type == eFlyType::missile_ScorpionBolt ||
                               type == eFlyType::missile_TowerArrow,
             .flyCanTriggerKnifemen = type == eFlyType::missile_ArcherArrow || type == eFlyType::missile_Javelin});
        return;
    }
    // Splash damage and the hit on a building can both happen. If neither does, for example
    // because the building is gone, the state stays as it is and the missile flies on.
    if (self.splashDamage > 0) {
        enterState(self, eStates::death);
        if (self.obsAttacker)
            entities.damageAllEntitiesInRadiusOBS(self.target.X, self.target.Z, self.splashRadius, self.splashDamage);
        else entities.damageAllEntitiesInRadius(self.target.X, self.target.Z, self.splashRadius, self.splashDamage);
    }
    BuildingManager& buildings = battleParent.buildingManager;
    if (self.targetBuilding > 0 && buildings.isBuildingAlive(self.targetBuilding, self.targetBuildingID)) {
        enterState(self, eStates::death);
        buildings.damageThisBuilding(self.targetBuilding, self.targetBuildingID, /*buildingDamage=*/self.damage,
                                     /*obsDamage=*/self.damage);
    }
}

/// The pot of a fire tower ignites the ground where it breaks.
void FlyManager::burnGround(fly& self)
{
    enterState(self, eStates::death);
    // The visible fire lasts as long as the bursts. Each burst is an invisible object with its own
    // delay: the first strikes after kSecondsPerBurst, the second after twice that time.
    spawnMarker(eFlyType::firePotVis, self.x, self.y, kFireRadius, kFireBursts * kSecondsPerBurst);
    for (int burst = 1; burst <= kFireBursts; ++burst)
        spawnMarker(eFlyType::invisibleDamage, self.x, self.y, self.splashRadius, float(burst) * kSecondsPerBurst,
                    self.damage);
}

int FlyManager::getNextFlyForDisplay(int lastID, FlyDisplay& shown) const
{
    // A `lastID` of 0 or less starts at slot 1. The end is reported as -1, so passing that on
    // would begin again.
    for (int thisFly = std::max(0, lastID) + 1; thisFly < m_end; ++thisFly) {
        const fly& object = flyList[thisFly];
        if (!object.isAlive || object.type == eFlyType::invisibleDamage) continue;
        shown = {{object.x, object.height, object.y},
                 object.forward,
                 object.facing,
                 object.displayType,
                 object.state,
                 object.target,
                 object.unique,
                 object.lifeTime,
                 object.radius};
        return thisFly;
    }
    return -1;
}

}
