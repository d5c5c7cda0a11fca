#pragma once

#include "model/rules/BattleEnums.h"

namespace battle {

struct Simulation;

/// Controls the time of a battle and decides its end.
class Director {
public:
    explicit Director(Simulation& battle) : battleParent(battle) {}

    /// Call it after all armies have been set up. The three spans are numbers of ticks.
    void startGameSimulation(int countdown, int duration, int inactivity);
    void Update();

    /// Lets the last defenders fall after the attacker's victory, within `followonTime` ticks.
    void setFollowOnMode(int followonTime);
    void slowmodeFrame() { ++slowmodeCount; }

    bool canRetreat() const { return fromClientBattleReport || gameTick >= kRetreatLockTicks; }
    /// The remaining part of the time in which retreating isn't possible.
    float retreatButtonFill() const;

    void handleAttackerInactivity(bool attackerInactive);
    /// The seconds until the attacker loses due to inactivity; -1 if no countdown is shown yet.
    int getInactiveTimerInSeconds() const;

    bool gameStarted = false;
    bool firstTroopPlaced = false;
    int gameOver = 0;  // the winner: kAttacker or kDefender
    int gameTick = 0;
    int preGameTick = 0;  // remaining ticks of the countdown
    int fullBattleDuration = 0;
    int bonusTacticalPoints = 0;          // earned by placing and defeating cohorts
    bool ftueBattle = false;              // the tutorial
    bool fromClientBattleReport = false;  // a replay, which accepts retreats at any time
    int slowmodeCount = 0;                // frames without a tick in slow motion; they use up the duration, too
    int followOnMode = 0;  // 0 until the attacker has won, then the number of the step in which defenders fall

private:
    static constexpr int kRetreatLockTicks = 30 * kTicksPerSecond;  // in which retreating isn't possible

    void followOn();

    Simulation& battleParent;
    int attackerInactiveTimer = 0;  // ticks without attackers on the map
    int maxAttackerInactiveTimer = 0;
    int followOnMax = 0;            // ticks in which the last defenders fall
    int followOnLoop = 1;           // steps per tick
    int followOnEntityDivider = 0;  // steps between two deaths
};

}
