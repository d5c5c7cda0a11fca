#pragma once

namespace battle {

struct Simulation;

/// Controls the time of a battle and decides its end.
class Director {
public:
    explicit Director(Simulation& battle) : battleParent(battle) {}

    /// Call it after all armies have been set up. The three spans are numbers of ticks.
    void startGameSimulation(int countdown, int duration, int inactivity);
    void Update();

    void setFollowOnMode(int followonTime);
    void slowmodeFrame() { ++slowmodeCount; }

    bool canRetreat() const { return fromClientBattleReport || gameTick >= kRetreatLockTicks; }
    float retreatButtonFill() const;

    void handleAttackerInactivity(bool attackerInactive);
    int getInactiveTimerInSeconds() const;

    bool gameStarted = false;
    bool firstTroopPlaced = false;
    int gameOver = 0;  // the winner: kAttacker or kDefender
    int gameTick = 0;
    int preGameTick = 0;
    int fullBattleDuration = 0;
    int bonusTacticalPoints = 0;
    bool ftueBattle = false;
    bool fromClientBattleReport = false;
    int slowmodeCount = 0;  // frames without a tick, which reduce the duration of the battle
    int followOnMode = 0;   // 0 until the attacker has won, then counts the steps in which the last defenders fall

private:
    static constexpr int kRetreatLockTicks = 1800;  // half a minute, in which retreating isn't possible

    void followOn();

    Simulation& battleParent;
    int attackerInactiveTimer = 0;  // ticks without attackers on the map
    int maxAttackerInactiveTimer = 0;
    int followOnMax = 0;
    int followOnLoop = 1;           // steps per tick
    int followOnEntityDivider = 0;  // steps between two deaths
};

}
