// The movement of troops from one point to the next, and contacts on the way.

#include "battle/simulation/ExactMath.h"
#include "battle/simulation/Simulation.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

// Distances are in cells, speeds in cells per tick.
constexpr float kNearDistance = 0.5f;  // at which a troop begins to slow down
constexpr float kReachedDistance = 0.1f;
constexpr float kNegligibleDistance = 0.02f;
constexpr float kFormationSpeed = 0.015f;
constexpr float kArrivalSpeed = 0.02f;  // after slowing down
constexpr float kBraking = 0.01f;
constexpr float kLookAhead = 0.4f;
constexpr float kForceDecay = 0.005f;
constexpr float kHalfCrowdingSize = 0.2f;  // friends within twice this distance push a troop aside
constexpr float kCrowdingForce = 0.5f;
constexpr float kCrowdingSpeed = 0.02f;
constexpr int kCollisionTicks = 12;     // further ticks without acceleration after kCounterForcePause
constexpr int kCounterForcePause = 30;  // ticks until friends push again
constexpr float kChargeRadius = 2.5f;
constexpr int kBuildingScanPeriod = 10;  // steps between two searches

/// The map ends at 64. Troops that get there are put back to 63, where the last cell begins.
float keepOnMap(float position)
{
    if (position < 0) return 0;
    return position >= kMapSize ? kMapSize - 1 : position;
}

/// The forces have to be added in double precision; only the rounded sum becomes a float again.
float displacement(float force, float speed, float counterForce, float counterSpeed, float push, float pushSpeed)
{
    const double sum = (double(force) * double(speed) + double(counterForce) * double(counterSpeed)) +
                       double(push) * double(pushSpeed);
    return float(roundToFourDecimals(sum));
}

float rounded(float value) { return float(roundToFourDecimals(double(value))); }

void steerTo(entity& self, Cell cell)
{
    self.targetX = float(cell.x) + 0.5f;
    self.targetY = float(cell.y) + 0.5f;
}

}

void EntityManager::moveEntity(int thisEntity)
{
    entity& self = entityList[thisEntity];
    if (isAttacking(self.state)) {
        self.counterForceCD = 0;
        return;
    }
    if (self.routeComplete || !updateSpeed(thisEntity)) return;

    getPrimaryForce(self);
    if (self.counterForceCD > 0) --self.counterForceCD;
    else getCounterForce(thisEntity);
    if (self.PushSpeed > kForceDecay) self.PushSpeed -= kForceDecay;
    else self.PushSpeed = self.xPushForce = self.yPushForce = 0;

    const float dx =
        displacement(self.xForce, self.speed, self.xCounterForce, self.counterSpeed, self.xPushForce, self.PushSpeed);
    const float dy =
        displacement(self.yForce, self.speed, self.yCounterForce, self.counterSpeed, self.yPushForce, self.PushSpeed);
    const float x = keepOnMap(self.x + dx);
    const float y = keepOnMap(self.y + dy);
    const Cell next = cellOf(x, y);
    if (self.inFormation && battleParent.gameMap.testForEntityBlocked(next.x, next.y)) {
        self.speed = 0;
        battleParent.unitManager.unleashUnit(self.unitBrain);
        return;
    }

    // Looks kLookAhead further in the direction of the step, measured along the longer axis.
    const float longerSide = std::max(std::abs(dx), std::abs(dy));
    const float aheadX = longerSide != 0 ? dx / longerSide : 0;
    const float aheadY = longerSide != 0 ? dy / longerSide : 0;
    const Cell future = cellOf(keepOnMap(aheadX * kLookAhead + self.x), keepOnMap(aheadY * kLookAhead + self.y));

    const int contact = testMove(thisEntity, next, future);
    if (meetEnemy(thisEntity, contact) || lookForBuilding(thisEntity)) return;
    self.x = x;
    self.y = y;
    self.mapX = next.x;
    self.mapY = next.y;
}

/// Returns false when the troop has arrived and waits for orders.
bool EntityManager::updateSpeed(int thisEntity)
{
    using enum entity::Distance;
    entity& self = entityList[thisEntity];
    const float distance = getLongestDistance(self.x, self.y, self.targetX, self.targetY);
    // A point on the left edge of the map counts as reached from any distance: recorded battles depend on it.
    if (self.targetX > 0 && distance > kReachedDistance) self.closeToTarget = distance > kNearDistance ? Far : Near;
    else self.closeToTarget = Reached;

    if (self.inFormation && self.state == eStates::moveForward) self.speed = kFormationSpeed;
    else if (self.closeToTarget == Far) {
        if (self.speed < self.parameters.maxSpeed && self.collision == 0) self.speed += self.parameters.acceleration;
    } else if (self.closeToTarget == Near) {
        if (self.speed > kArrivalSpeed) self.speed -= kBraking;
        else self.speed = kArrivalSpeed;
    } else {
        self.speed = 0;
        self.x = self.targetX;
        self.y = self.targetY;
        if (setNextRouteTarget(thisEntity)) return true;
        enterState(self, eStates::ordersNeeded);
        self.deployDurationLeft = 0;
        return false;
    }
    return true;
}

bool EntityManager::setNextRouteTarget(int thisEntity)
{
    entity& self = entityList[thisEntity];
    if (++self.waypointPos >= self.waypoints.count) {
        self.routeComplete = true;
        return false;
    }
    steerTo(self, self.waypoints.cells[self.waypointPos]);
    initMove(thisEntity);
    return true;
}

void EntityManager::getPrimaryForce(entity& self)
{
    const float dx = self.targetX - self.x;
    const float dy = self.targetY - self.y;
    if (std::abs(dx) <= kNegligibleDistance && std::abs(dy) <= kNegligibleDistance) {
        self.xForce = self.yForce = 0;
        self.counterSpeed = self.xCounterForce = self.yCounterForce = 0;
        self.PushSpeed = self.xPushForce = self.yPushForce = 0;
        return;
    }
    self.desiredFacing = getAngleToPoint(dx, dy);
    // A troop on its way to a point turns at once, one that has reached it gradually.
    self.facing = self.closeToTarget == entity::Distance::Reached
                      ? rotateToNewfacing(self.facing, self.desiredFacing, self.parameters.rotationSpeed)
                      : self.desiredFacing;
    const FPoint direction = getPointfromAngle(self.facing);
    self.xForce = rounded(direction.x);
    self.yForce = rounded(direction.y);
}

/// Friends that are too close push the troop aside, at about a right angle to their direction.
void EntityManager::getCounterForce(int thisEntity)
{
    entity& self = entityList[thisEntity];
    if (self.collision > 0) --self.collision;
    if (self.counterSpeed > kForceDecay) self.counterSpeed -= kForceDecay;
    else self.counterSpeed = self.xCounterForce = self.yCounterForce = 0;

    const auto friends =
        battleParent.collisionZone.fillNearbyFriendsList(thisEntity, self.x, self.y, self.player, kHalfCrowdingSize);
    if (friends.empty()) return;
    double sumX = 0;
    double sumY = 0;
    for (const int neighbour : friends) {
        sumX += double(entityList[neighbour].x - self.x);
        sumY += double(entityList[neighbour].y - self.y);
    }
    if (sumX == 0 && sumY == 0) {
        self.counterSpeed = 0;
        return;
    }
    const float oppositeAngle = getAngleToPoint(-float(sumX), -float(sumY));
    const FPoint aside = getPointfromAngle(battleParent.gameLib.randomiseAngleToSide(oppositeAngle, 80, 100));
    self.xCounterForce = rounded(aside.x * kCrowdingForce);
    self.yCounterForce = rounded(aside.y * kCrowdingForce);
    self.collision = kCollisionTicks;
    self.counterSpeed = kCrowdingSpeed;
    // A push away from the defender's end of the map breaks up the formation. In spite of its name, holdFormation()
    // does that.
    if (self.yCounterForce > 0) battleParent.unitManager.holdFormation(self.unitBrain);
    if (self.xCounterForce != 0 || self.yCounterForce != 0) self.counterForceCD = kCounterForcePause;
}

void EntityManager::initMove(int thisEntity)
{
    entity& self = entityList[thisEntity];
    getPrimaryForce(self);
    getCounterForce(thisEntity);
    self.speed = self.parameters.acceleration;
    self.routeComplete = false;
    self.closeToTarget = entity::Distance::Far;
}

/// Returns the enemy that the troop touches, the negative slot of a building in its way, or 0. A charging troop also
/// strikes all enemies around it.
int EntityManager::testMove(int thisEntity, Cell next, Cell future)
{
    entity& self = entityList[thisEntity];
    const GameMap& map = battleParent.gameMap;
    if (self.parameters.buildingDamage > 0 || self.parameters.OBSDamage > 0) {
        const auto buildingAt = [&](Cell cell) {
            return self.parameters.buildingDamage > 0 ? map.getBuilding(cell.x, cell.y)
                                                      : map.getOBSBuildingOnly(cell.x, cell.y);
        };
        int thisBuilding = buildingAt(next);
        if (thisBuilding == 0) thisBuilding = buildingAt(future);
        // A building of the troop's own side keeps it from touching enemies.
        if (thisBuilding > 0)
            return battleParent.buildingManager.getBuildingPlayer(thisBuilding) == self.player ? 0 : -thisBuilding;
    }

    const int enemyTeam = PlayerManager::getEnemyTeam(self.player);
    const int enemy = battleParent.collisionZone.testCollisionMap(self.x, self.y, enemyTeam);
    if (enemy > 0 && self.charging > 0) {
        battleParent.unitManager.setUnitHasCharged(self.unitBrain);
        self.charging = kChargeUsed;
        self.impactEffect = kTimesImpactIsShown;
        const float blow = (self.parameters.damage * kTicksPerSecond) * self.parameters.chargeBonus;
        // In spite of its name, this function hits the given team, be it defenders or attackers.
        damageAllEntitiesInRadiusDefendersOnly(self.x, self.y, kChargeRadius, blow, enemyTeam);
    }
    return enemy;
}

void EntityManager::startFight(int thisEntity, int enemy)
{
    entity& self = entityList[thisEntity];
    entity& opponent = entityList[enemy];
    self.speed = 0;
    self.state = eStates::attackEntity;
    self.fightingEntity = enemy;
    self.fightingEntityId = opponent.Id;
    if (!canFightBack(enemy)) return;
    opponent.state = eStates::attackEntity;
    opponent.fightingEntity = thisEntity;
    opponent.fightingEntityId = self.Id;
}

/// Attacks what testMove() has found. Returns false if it was nothing.
bool EntityManager::meetEnemy(int thisEntity, int contact)
{
    entity& self = entityList[thisEntity];
    if (contact > 0) startFight(thisEntity, contact);
    if (contact < 0) {
        self.speed = 0;
        self.state = eStates::attackBuilding;
        self.bashingBuilding = -contact;
        self.bashingBuildingId = battleParent.buildingManager.getBuildingId(-contact);
        battleParent.unitManager.unleashUnit(self.unitBrain);
    }
    return contact != 0;
}

/// Regularly a troop without orders looks for a building that shoots. Returns true if it attacks one or sets out for
/// it.
bool EntityManager::lookForBuilding(int thisEntity)
{
    entity& self = entityList[thisEntity];
    if (++self.buildingScanClock < kBuildingScanPeriod) return false;
    BuildingManager& buildings = battleParent.buildingManager;
    const Cell cell = cellOf(self.x, self.y);
    if (self.targetBuilding > 0) {
        if (buildings.getBuildingId(self.targetBuilding) != self.targetBuildingID) self.targetBuilding = 0;
        else if (buildings.isTouchingBuilding(cell, self.targetBuilding)) {
            self.speed = 0;
            self.state = eStates::attackBuilding;
            self.bashingBuilding = self.targetBuilding;
            self.bashingBuildingId = self.targetBuildingID;
            return true;
        }
    }
    self.buildingScanClock = 0;
    if (self.targetBuilding != 0 || self.deployDurationLeft != 0) return false;
    const int found = buildings.findCloseBuilding(cell, /*obsOnly=*/self.parameters.buildingDamage == 0);
    if (found == 0) return false;

    self.targetBuilding = found;
    self.targetBuildingID = buildings.getBuildingId(found);
    self.targetEntity = 0;
    enterState(self, eStates::moveFreely);
    sendEntityTo(thisEntity, buildings.getBuildingAnchor(found), {.initialMove = true});
    return true;
}

bool EntityManager::sendEntitySomewhere(int thisEntity, Move move)
{
    entity& self = entityList[thisEntity];
    PathManager& paths = battleParent.pathManager;
    paths.currentPathingPlayer = self.player;
    Waypoints& route = self.waypoints;
    if (self.inFormation) {  // marches straight ahead
        route.cells[0] = self.destination;
        route.count = 1;
    } else {
        // Troops that can only damage siege engines (OBS) don't break through other buildings.
        PathRules rules{.onlyRouteThruOBS = self.parameters.buildingDamage == 0,
                        .respectAllBuildings = move.deployMove || self.deployDurationLeft > 0};
        const Cell start = cellOf(self.x, self.y);
        bool found = paths.getWayToTarget(start, self.destination, route, rules);
        if (!found && rules.respectAllBuildings) {  // there is no way around the buildings
            rules.respectAllBuildings = false;
            found = paths.getWayToTarget(start, self.destination, route, rules);
        }
        if (!found) return false;
    }

    // The destination is usually a cell beside the target, so the route continues to the target itself.
    const auto addWaypoint = [&](Cell cell) {
        if (route.count < Waypoints::kMax) route.cells[route.count++] = cell;
    };
    if (self.targetEntity > 0) {
        const entity& target = entityList[self.targetEntity];
        if (target.isAlive && target.Id == self.targetEntityID) addWaypoint(cellOf(target.x, target.y));
        else self.targetEntity = -1;
    } else if (self.targetBuilding > 0) {
        BuildingManager& buildings = battleParent.buildingManager;
        if (buildings.isBuildingAlive(self.targetBuilding, self.targetBuildingID))
            addWaypoint(
                cellOf(buildings.getBuildingMapX(self.targetBuilding), buildings.getBuildingMapY(self.targetBuilding)));
        else self.targetBuilding = -1;
    }
    self.waypointPos = 0;
    steerTo(self, route.cells[0]);
    if (move.initialMove || self.routeComplete) initMove(thisEntity);
    self.stuck = false;
    return true;
}

bool EntityManager::sendEntityTo(int thisEntity, Cell destination, Move move)
{
    setEntityDestination(thisEntity, destination);
    const bool hasRoute = sendEntitySomewhere(thisEntity, move);
    removeEntityDestination(thisEntity);  // otherwise the next tick would plan the route again
    return hasRoute;
}

void EntityManager::stopMove(int thisEntity)
{
    entity& self = entityList[thisEntity];
    self.routeComplete = true;
    self.speed = self.xForce = self.yForce = 0;
    self.counterSpeed = self.xCounterForce = self.yCounterForce = 0;
    self.PushSpeed = self.xPushForce = self.yPushForce = 0;
}

bool EntityManager::canFightBack(int thisEntity) const
{
    const entity& self = entityList[thisEntity];
    // The charge that led to this contact may have killed the troop.
    return self.deployDurationLeft == 0 && self.state != eStates::attackEntity && self.state != eStates::death;
}

void EntityManager::preSetAsDeploying(int thisEntity)
{
    entityList[thisEntity].targetBuilding = 0;
    entityList[thisEntity].targetEntity = 0;
}

void EntityManager::setAsDeploying(int thisEntity, int duration, Cell target)
{
    preSetAsDeploying(thisEntity);
    entity& self = entityList[thisEntity];
    self.deployDurationLeft = duration;
    self.deployTarget = target;
    if (self.shooter > 0) battleParent.shooterManager.stopShooting(self.shooter);
}

void EntityManager::unleashEntity(int thisEntity)
{
    entity& self = entityList[thisEntity];
    enterState(self, self.type == eEntType::Sapper ? eStates::findBuilding : eStates::ordersNeeded);
    self.inFormation = false;
}

}
