/*
 * Keeps the table of troops, in which a troop is identified by its slot. Placing a troop fills the
 * next slot and enters it in the collision map; deleting it undoes both, but the slot isn't used
 * again. Links to troops can thus be checked by slot and Id. After troops are placed,
 * calcMaxEntities() has to run so that loops over the table reach them. The remaining functions
 * are small state changes that other parts of the battle request.
 */
#include "battle/simulation/EntityManager.h"

#include "battle/simulation/Simulation.h"

#include <algorithm>

namespace battle {

int EntityManager::placeEntity(eTroopType subType, int level, Cell cell, int player, int cohortID, int damage)
{
    const auto parameters = getEntityParameters(subType, std::max(1, level));
    // Tested before nextEntity advances, so a failure uses up no slot. Slot 0 is never handed out,
    // which lets 0 mean failure.
    if (nextEntity >= kTroopSlots || !parameters) return 0;
    const int thisEntity = nextEntity++;

    entity& self = entityList[thisEntity];
    self = {};
    self.isAlive = true;
    self.Id = battleParent.playerManager.getEntityID(player);
    self.type = GetEntyTypeFromTroopType(subType);
    self.subType = subType;
    self.player = player;
    self.level = std::max(1, level);
    self.cohortID = cohortID;
    self.parameters = *parameters;
    self.state = eStates::birth;
    self.inFormation = true;
    self.routeComplete = true;

    // Troops stand in the middle of their cell: cell 12 gives 12.5. As target and position are
    // equal and the route is complete, moveEntity() leaves the troop alone until it gets a route.
    self.x = self.targetX = float(cell.x) + 0.5f;
    self.y = self.targetY = float(cell.y) + 0.5f;
    self.height = battleParent.gameMap.getMapHeight(cell.x, cell.y);
    self.mapX = cell.x;
    self.mapY = cell.y;
    self.spawn = cell;
    const float towardsEnemy = player == kDefender ? 1 : -1;  // row 0 is the defender's end
    self.facing = getAngleToPoint(0, towardsEnemy);

    self.HPs = self.parameters.maxHPs;
    // A troop with 200 hit points and 25 percent damage starts with 150.
    if (damage > 0) self.HPs = float(kFullDamage - damage) / kFullDamage * self.HPs;
    // Marks the first blow as still to come; attackEntityState() then replaces the mark with the
    // number of bonus ticks.
    if (self.parameters.impactBonus > 0) self.impactBonus = kImpactDue;
    if (self.type == eEntType::Captain) {
        if (player == kAttacker) playerBossEntity = thisEntity;
        else enemyBossEntity = thisEntity;
    }
    if (subType == eTroopType::romanVelite && player == kAttacker) self.invisible = kInvisibleTicks;
    if (subType == eTroopType::italianPiratesKnifeman && player == kDefender) {
        self.knifemanTrigger = true;
        self.knifemanDamage = getKnifemanDamage(self.level);
    }
    battleParent.collisionZone.addEntityToCollisionMap(thisEntity, self.x, self.y, player);
    return thisEntity;
}

void EntityManager::deleteEntity(int thisEntity)
{
    entity& self = entityList[thisEntity];
    // The collision map and the shooter are released first, because clearing the slot erases the
    // position and the shooter's number needed for that.
    battleParent.collisionZone.removeEntityFromCollisionMap(thisEntity, self.x, self.y, self.player);
    battleParent.shooterManager.deleteshooter(self.shooter);
    self = {};
}

void EntityManager::calcMaxEntities()
{
    // Trailing free slots are cut off, gaps in between remain. If 7 slots were used and 6 and 7
    // are free, the limit is 6; an empty table gives 2.
    int last = nextEntity - 1;
    while (last > 1 && !entityList[last].isAlive) --last;
    maxEntities = std::max(1, last) + 1;
}

Vector3 EntityManager::getEntityPosition(int thisEntity) const
{
    const entity& troop = entityList[thisEntity];
    return {troop.x, troop.height, troop.y};
}

void EntityManager::setEntityState(int thisEntity, eStates newState)
{
    entity& self = entityList[thisEntity];
    // Death is final; a late order must not revive the troop.
    if (self.state == eStates::death) return;
    self.state = newState;
    if (newState != eStates::moveFreely) return;
    self.targetBuildingID = 0;  // so that the link to the building no longer matches
    self.targetEntity = 0;
}

bool EntityManager::canEntityFireMissile(int thisEntity) const
{
    const entity& self = entityList[thisEntity];
    // In the last tick of an order to move, with 1 left, the troop may already shoot.
    const bool isDeploying = self.deployDurationLeft > 1;
    return !isLinkedEntityDying(thisEntity) && !isAttacking(self.state) && self.sabotaged == 0 && !isDeploying;
}

void EntityManager::assignUnitBrain(int thisEntity, int thisBrain, bool shielded)
{
    entityList[thisEntity].unitBrain = thisBrain;
    entityList[thisEntity].shielded = shielded ? kShieldsReady : kNoShields;
}

void EntityManager::shieldsTriggered(int thisEntity)
{
    // Works once per assignment: troops without shields and those with raised shields stay as they
    // are.
    if (entityList[thisEntity].shielded == kShieldsReady) entityList[thisEntity].shielded = kShieldsRaised;
}

}
