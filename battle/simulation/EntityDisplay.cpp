// The state of troops for display. Reading doesn't change anything that the rules depend on.

#include "battle/simulation/Simulation.h"
#include "model/rules/Shooters.h"

#include <algorithm>

namespace battle {

// Hands out living troops one at a time: the search starts behind `lastID`, skips troops already
// marked as known, and ends with -1. Zero or a negative `lastID` starts at slot 1, since slot 0
// stands for no troop.
int EntityManager::getNextEntityForDisplay(int lastID, EntityDisplay& shown)
{
    for (int thisEntity = std::max(0, lastID) + 1; thisEntity < maxEntities; ++thisEntity) {
        entity& troop = entityList[thisEntity];
        if (!troop.isAlive || troop.knownToGameEngine) continue;
        troop.knownToGameEngine = true;
        // Cleared because updateDisplayEntity() sets the formation fields for staked defenders
        // only; a reused object would otherwise carry over another cohort's stakes.
        shown = {};
        updateDisplayEntity(thisEntity, shown);
        return thisEntity;
    }
    return -1;
}

bool EntityManager::updateDisplayEntity(int thisEntity, EntityDisplay& shown)
{
    // A rejected slot leaves `shown` untouched, so the old values remain in it when the result is
    // false.
    if (thisEntity < 1 || thisEntity >= kTroopSlots || !entityList[thisEntity].isAlive) return false;
    entity& troop = entityList[thisEntity];
    shown.pos = getEntityPosition(thisEntity);
    shown.facing = troop.facing;
    // Without maximum hit points the bar is full, which avoids a division by zero.
    shown.hpsBar = troop.parameters.maxHPs == 0 ? 1 : troop.HPs / troop.parameters.maxHPs;
    shown.troopType = troop.subType;
    shown.player = troop.player;
    shown.state = troop.state;
    shown.upgradeLevel = troop.level;
    shown.cohortID = troop.cohortID;
    shown.shields = troop.shielded;
    shown.speed = troop.speed;
    const int remainingShots = battleParent.shooterManager.doesShooterAndHaveAmmo(troop.shooter);
    shown.ammo = remainingShots;
    shown.invisibility = troop.invisible;
    shown.rallying = troop.rally > 0;
    shown.isBeingHealed = troop.heal > 0;
    shown.isBeingSabotaged = troop.sabotaged > 0;
    // Only cavalry can be shown without a path; `stuck` is ignored for other types.
    shown.hasPath = !(troop.type == eEntType::Cavalry && troop.stuck);
    shown.sapperHasNoTarget = troop.noSapperTarget;

    // Shooters are only created in the first tick, but the player needs to see the ranges before.
    shown.range = float(troop.range);
    if (troop.range == 0 && battleParent.director.gameTick == 0)
        shown.range = CalcRangeForClient(troop.subType, troop.player);

    // The stakes around the cohort's base
    if (troop.player == kDefender && battleParent.unitManager.isStakedUnit(troop.unitBrain)) {
        const Cell base = battleParent.unitManager.unitBrainList[troop.unitBrain].base;
        shown.formationID = troop.unitBrain;
        shown.formationX = base.x;
        shown.formationY = base.y;
    }
    shown.impactDamage = troop.impactEffect;
    // Counts readings, not ticks: an effect of 3 is shown as 3, 2 and 1 and then ends, so an
    // additional call per tick would shorten it.
    if (troop.impactEffect > 0) --troop.impactEffect;
    return true;
}

}
