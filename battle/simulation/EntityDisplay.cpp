// What the battle screen sees of a troop. Reading changes nothing that a rule reads.

#include "battle/simulation/Simulation.h"

#include "model/rules/Shooters.h"

#include <algorithm>

namespace battle {

int EntityManager::getNextEntityForDisplay(int lastID, EntityDisplay& shown)
{
    for (int thisEntity = std::max(lastID, 0) + 1; thisEntity < maxEntities; ++thisEntity) {
        entity& it = entityList[thisEntity];
        if (!it.isAlive || it.knownToGameEngine) continue;
        it.knownToGameEngine = true;
        shown = {};
        updateDisplayEntity(thisEntity, shown);
        return thisEntity;
    }
    return -1;
}

bool EntityManager::updateDisplayEntity(int thisEntity, EntityDisplay& shown)
{
    if (thisEntity < 1 || thisEntity >= kMaxEntities || !entityList[thisEntity].isAlive) return false;
    entity& it = entityList[thisEntity];
    shown.pos = getEntityPosition(thisEntity);
    shown.facing = it.facing;
    shown.hpsBar = it.HPs == it.parameters.maxHPs ? 1 : it.HPs / it.parameters.maxHPs;
    shown.troopType = it.subType;
    shown.player = it.player;
    shown.state = it.state;
    shown.upgradeLevel = it.level;
    shown.cohortID = it.cohortID;
    shown.shields = it.shielded;
    shown.speed = it.speed;
    shown.ammo = battleParent.shooterManager.doesShooterAndHaveAmmo(it.shooter);
    shown.invisibility = it.invisible;
    shown.rallying = it.rally > 0;
    shown.isBeingHealed = it.heal > 0;
    shown.isBeingSabotaged = it.sabotaged > 0;
    shown.hasPath = !(it.type == eEntType::Cavalry && it.stuck);
    shown.sapperHasNoTarget = it.noSapperTarget;

    // Before the first tick nobody has a shooter yet, but its range is what the player wants to see.
    shown.range = static_cast<float>(it.range);
    if (it.range == 0 && battleParent.director.gameTick == 0) shown.range = CalcRangeForClient(it.subType, it.player);

    if (it.player == kDefender && battleParent.unitManager.isStakedUnit(it.unitBrain)) {
        const Cell base = battleParent.unitManager.unitBrainList[it.unitBrain].base;
        shown.formationID = it.unitBrain;
        shown.formationX = base.x;
        shown.formationY = base.y;
    }
    shown.impactDamage = it.impactEffect;
    if (it.impactEffect > 0) --it.impactEffect;
    return true;
}

}
