#pragma once

namespace battle {

struct Simulation;

/// The clock and referee of a battle.
class Director {
public:
    explicit Director(Simulation& battle) : battleParent(battle) {}

    /// When all have been placed.
    void startGameSimulation(int countdown, int duration, int inactivity);
    void Update();

    void setFollowOnMode(int followonTime);
    void slowmodeFrame() { ++slowmodeCount; }

    /// Nobody leaves in the first half minute.
    bool canRetreat() const { return fromClientBattleReport || gameTick >= kRetreatLock; }
    float retreatButtonFill() const;

    void handleAttackerInactivity(bool attackerInactive);
    int getInactiveTimerInSeconds() const;

    bool gameStarted = false;
    bool firstTroopPlaced = false;
    int gameOver = 0;  // 1 the attacker won, 2 the defender
    int gameTick = 0;
    int preGameTick = 0;
    int fullBattleDuration = 0;
    int bonusTacticalPoints = 0;
    bool ftueBattle = false;
    bool fromClientBattleReport = false;
    int slowmodeCount = 0;  // frames without a tick; they count against the battle's length
    int followOnMode = 0;   // from 1 on the step of the defenders' last stand

private:
    static constexpr int kRetreatLock = 1800;

    void followOn();

    Simulation& battleParent;
    int attackerInactiveTimer = 0;
    int maxAttackerInactiveTimer = 0;
    int followOnMax = 0;
    int followOnLoop = 1;           // steps a tick
    int followOnEntityDivider = 0;  // steps between two deaths
};

}
