#pragma once

#include "battle/Battle.h"
#include "client/ClientEnums.h"

#include <functional>

/// A thing on the battle map as the simulation last told of it.
template <class Record> struct DisplayBattleObject : Record {
    int ID = 0;
    bool alive = true;
};
using BattleTroop = DisplayBattleObject<battle::EntityDisplay>;
using BattleBuilding = DisplayBattleObject<battle::BuildingDisplay>;

/// Drives a battle with the frames of whoever shows it: sixty ticks a second at any frame rate, and what there is to
/// draw after each frame. It draws nothing itself.
class BattleMapCreator {
public:
    /// Another battle, or none. Everything that was seen of the last one is forgotten.
    void setBattle(battle::SBattles* battle);
    /// A frame goes by.
    void update(double seconds);

    // How far the battle is. Time goes by in Setup and ViewingBattle alone.
    BattleMapState mapState = BattleMapState::PreSetupScout;
    bool SlowMode = false;  // while the player aims a deploy power
    bool fastResolve = false;
    bool reportFastForward = false;

    // A report and the tutorial may stop time; a battle against somebody may not.
    bool mayPause = false;
    bool shouldBePaused = false;
    int shouldBePausedEndTick = -1;

    bool gameOver() const { return m_winner != 0; }
    /// Of the first moment in which the battle was over; later ticks don't change it.
    bool attackerWins() const { return m_winner == 1; }
    /// What that moment left of each side: the soldiers fight on for a while, but nobody falls for good any more.
    std::vector<battle::BattleResults> attackerResults, defenderResults;
    bool inFollowOn() const { return m_battleFollowon > 0; }
    /// Once, as soon as the battle is decided.
    std::function<void()> decided = [] {};

    /// Rises with each battle.
    int edition() const { return m_edition; }
    // What there is to draw
    std::vector<BattleTroop> attackers, defenders;
    std::vector<BattleBuilding> buildings;
    std::vector<battle::FlyDisplay> missiles;

private:
    void UpdateBattleResult(double milliseconds);
    bool tick();
    void refresh();

    static constexpr double gameTickInMS = 1000.0 / battle::kTicksPerSecond;
    static constexpr int maxTicksPerFrame = 10;  // a slower frame loses time, which is never caught up

    battle::SBattles* m_battle = nullptr;
    int m_edition = 0;
    int m_winner = 0;  // 1 the attacker, 2 the defender
    int m_battleFollowon = 0;
    double m_gameFramePacingTime = 0;  // milliseconds that have not become ticks yet
    int m_slowModeClock = 0;
};
