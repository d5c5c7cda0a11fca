/*
 * Advances a battle tick by tick and settles its winner. After startGameSimulation() has set the
 * limits, Update() runs the countdown, then moves all managers in a fixed order and checks for an
 * end by time, by the state of the troops or by the attacker's inactivity. A winner stops the
 * updates unless setFollowOnMode() was called, in which case followOn() goes on to fell the
 * remaining defenders.
 */
#include "battle/simulation/Director.h"

#include "base/Share.h"
#include "battle/simulation/Simulation.h"

namespace battle {

void Director::startGameSimulation(int countdown, int duration, int inactivity)
{
    gameStarted = true;
    preGameTick = countdown;
    fullBattleDuration = duration;
    maxAttackerInactiveTimer = inactivity;
    battleParent.buildingManager.refreshBuildingIDs();
    battleParent.entityManager.calcMaxEntities();
    battleParent.buildingManager.calcMaxBuildings();
}

void Director::Update()
{
    if (!gameStarted || (gameOver > 0 && followOnMode == 0)) return;
    if (preGameTick > 0) {
        --preGameTick;
        return;
    }
    ++gameTick;
    // With a duration of 1000 ticks and 40 frames of slow motion, the defender wins at tick 960.
    if (gameTick >= fullBattleDuration - slowmodeCount && followOnMode == 0) {
        gameOver = kDefender;
        return;
    }
    if (followOnMode > 0) followOn();

    // The order is part of the rules: a missile fired in this tick also moves in this tick.
    battleParent.gameMap.tick = gameTick;
    battleParent.buildingManager.updateBuildings();
    battleParent.entityManager.processEvents();
    battleParent.unitManager.updateBrains();
    battleParent.shooterManager.updateShooters();
    battleParent.mapEditorManager.updateMapElements();
    battleParent.flyManager.updateFlies();
    battleParent.entityManager.updateEntities();

    gameOver = battleParent.entityManager.testForGameOver();
    // Inactivity only counts if the troops haven't already decided the battle in this tick.
    if (gameOver == 0 && attackerInactiveTimer == maxAttackerInactiveTimer) gameOver = kDefender;
}

/// The last defenders fall one after the other in the first three quarters of `followonTime`. If there are more troops
/// than ticks, several steps take place in a tick.
void Director::setFollowOnMode(int followonTime)
{
    followOnMode = 1;
    followOnMax = followonTime * 3 / 4;
    followOnLoop = 1;
    const int entities = battleParent.entityManager.maxEntities;
    // For 90 ticks, `followOnMax` is 67. With 20 entities a troop's turn comes every 3 steps; with
    // 100 the division gives 0, so each tick takes 100 / 67 + 1 = 2 steps.
    followOnEntityDivider = followOnMax / entities;
    if (followOnEntityDivider > 0) return;
    followOnLoop = (followOnMax > 0 ? entities / followOnMax : 0) + 1;
    followOnEntityDivider = 1;
}

void Director::followOn()
{
    for (int i = 0; i < followOnLoop; ++i) {
        const int step = followOnMode;
        const int stepsPerTroop = followOnEntityDivider;
        // Steps start at 1, so slot 0, which means no troop, is never reached. With 3 steps per
        // troop, step 3 is slot 1 and step 6 is slot 2.
        if (step % stepsPerTroop == 0) {
            const int thisEntity = step / stepsPerTroop;
            battleParent.entityManager.followonDeaths(thisEntity);
        }
        battleParent.buildingManager.followonDeaths(followOnMax, step);
        ++followOnMode;
    }
}

float Director::retreatButtonFill() const
{
    return canRetreat() ? 0 : float(shareOf(kRetreatLockTicks - gameTick, kRetreatLockTicks));
}

void Director::handleAttackerInactivity(bool attackerInactive)
{
    attackerInactiveTimer = attackerInactive ? attackerInactiveTimer + 1 : 0;
}

int Director::getInactiveTimerInSeconds() const
{
    constexpr int kShownSeconds = 10;
    const int remaining = maxAttackerInactiveTimer - attackerInactiveTimer;
    const bool isShown =
        attackerInactiveTimer > 0 && remaining >= 0 && remaining < (kShownSeconds + 1) * kTicksPerSecond;
    // Rounded down, so 10 is shown from just under 11 seconds until 10 are left.
    return isShown ? remaining / kTicksPerSecond : -1;
}

}
