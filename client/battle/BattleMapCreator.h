#pragma once

#include "battle/Battle.h"
#include "client/ClientEnums.h"

#include <functional>
#include <optional>
#include <vector>

/// An object on the battle map, in the state that the simulation last reported.
template <class Record> struct DisplayBattleObject : Record {
    int ID = 0;
    bool alive = true;
};
using BattleTroop = DisplayBattleObject<battle::EntityDisplay>;
using BattleBuilding = DisplayBattleObject<battle::BuildingDisplay>;

/// Returns false for the fallen, who stay on the field for a moment.
inline bool isStanding(const BattleTroop& troop) { return troop.alive && troop.hpsBar > 0; }
/// Returns the middle of an army's living troops; none when there are none.
std::optional<battle::Vector3> middleOfArmy(const std::vector<BattleTroop>& army);

/// Runs a battle at sixty ticks a second, whatever the frame rate, and provides what the battle map has to draw after
/// each frame. It neither creates the map nor draws.
class BattleMapCreator {
public:
    /// Starts with another battle, or with none. Clears everything about the last one.
    void setBattle(battle::SBattles* battle);
    /// Called once a frame.
    void update(double seconds);

    BattleMapState mapState = BattleMapState::PreSetupScout;  // the phase of the battle
    static constexpr int kSlowMotionPeriod = 5;               // ticks, of which slow motion simulates only the first
    bool SlowMode = false;                                    // set while the player aims a deploy power
    bool fastResolve = false;                                 // simulates the rest of the battle at once
    bool reportFastForward = false;                           // doubles the speed of a report's battle

    // True for reports and the tutorial; other battles can't be paused.
    bool mayPause = false;
    bool shouldBePaused = false;
    int shouldBePausedEndTick = -1;  // the battle runs until this tick, then pauses; -1 = no pause ahead

    bool gameOver() const { return m_winner != 0; }
    /// The result at the end of the battle; later ticks don't change it.
    bool attackerWins() const { return m_winner == battle::kAttacker; }
    /// The losses of each side at the end of the battle. The soldiers are shown fighting a little longer, without
    /// further losses.
    std::vector<battle::BattleResults> attackerResults;
    std::vector<battle::BattleResults> defenderResults;
    /// Returns whether the attacker has won and the last defenders are falling.
    bool inFollowOn() const { return m_battleFollowon > 0; }
    /// Called once, when the battle is decided.
    std::function<void()> decided = [] {};

    /// Increases with each battle.
    int edition() const { return m_edition; }
    // The objects to draw
    std::vector<BattleTroop> attackers;
    std::vector<BattleTroop> defenders;
    std::vector<BattleBuilding> buildings;
    std::vector<battle::FlyDisplay> missiles;

private:
    void UpdateBattleResult(double milliseconds);  // simulates the battle for that time
    bool tick();
    void refresh();

    static constexpr double gameTickInMS = 1000.0 / battle::kTicksPerSecond;
    static constexpr int maxTicksPerFrame = 10;  // slower frames lose time, which isn't caught up

    battle::SBattles* m_battle = nullptr;
    int m_edition = 0;
    int m_winner = 0;                  // battle::kAttacker or kDefender; 0 = undecided
    int m_battleFollowon = 0;          // remaining ticks that are shown after the attacker's victory
    double m_gameFramePacingTime = 0;  // milliseconds that haven't been simulated yet
    int m_slowModeClock = 0;           // ticks within the period of slow motion
};
