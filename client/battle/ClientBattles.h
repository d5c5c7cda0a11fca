#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/battle/BattleMapCreator.h"
#include "client/battle/CohortPlacementGroups.h"
#include "model/city/Threats.h"
#include "model/records/BattleCalls.h"
#include "model/rules/ErrorCodes.h"

class Building;
class Client;
class Shard;
struct Report_Battle;

/// The player's current battle, from the order to attack until the server's result. The client shows and simulates it;
/// the server repeats it from the player's inputs and decides.
///     client.battles.PreBattle(shardID, legionID, tile, ClientBattles::Target::Building);   // opens the battle scene
class ClientBattles : public ClientPart {
public:
    explicit ClientBattles(Client& client);

    /// What the tile under attack holds. Other: the target is a legion or an invasion on the empire map.
    enum class Target { Other = -1, Entity = kLegionOnTile, Building = kBuildingOnTile };

    // ---- The order to attack. Returns false if the rules refuse it, without a message.
    bool PreBattle(int64_t shardID, int32_t legionID, IPoint tile, Target targetType);
    bool PreBattleCityWatch(int64_t shardID, IPoint tile, Target targetType);
    bool PreBattle_Empire(int64_t shardID, int32_t legionID, int32_t targetLegionID);
    bool PreBattle_Empire_Invasion(int64_t shardID, int32_t legionID, int32_t invasionID);

    /// Starts a battle against a test army, without the server: for the gallery and for trying out armies.
    bool openTest(const ShardArmy_Army& defenders, const Legion& legion, std::vector<int32_t> attackersResearch,
                  int tacticalPoints);

    /// Replays the battle of a report. Returns false if that isn't possible.
    bool startFromReport(const Report_Battle& report, bool cameFromShard);
    int64_t reportID() const { return m_reportID; }  // of the battle being replayed; -1 = none
    bool isDefence() const { return m_isDefence; }   // the report's owner was the defender

    // ---- The battle
    BattleMapCreator map;
    const battle::SBattles* currentBattle() const { return m_battle.get(); }
    ClientBattleMode currentBattleMode() const { return m_mode; }
    bool isReplay() const { return m_mode == ClientBattleMode::BattleRunFromReport; }  // the battle of a report
    const Legion& currentSetupLegion() const { return m_legion; }
    /// Takes the player's latest changes of the legion before the attack. Returns false if there are none.
    bool updateSetupLegion();
    const ShardArmy_Army& currentArmy() const { return m_setup.defenders; }
    const std::vector<int32_t>& attackersResearch() const { return m_setup.attackersResearch; }
    bool cityWatchBattle() const { return m_target.legionID == kCityWatchLegionID; }
    BattleCostTypes prebattleEnemyType() const { return m_enemyType; }  // unknown in replays
    bool isAgainstPlayer() const { return m_enemyType >= BattleCostTypes::PlayerLegion; }
    /// The invasion that the player fights; -1 for other enemies.
    int invasionID() const { return m_target.targetX == kInvasionTargetX ? m_target.targetY : -1; }
    int defeatCount() const { return m_defeatCount; }    // recent ones by this enemy, which raise the price
    int attackIPCost() const { return m_attackIPCost; }  // in imperial points
    /// Called for the attack button: locks the enemy. The countdown begins with the server's answer.
    void DoBattle();
    bool isAskingForLock() const { return m_isAskingForLock; }
    /// Returns whether the player is fighting. The battle works without a connection, and nothing may interrupt it.
    bool isBeingFought() const { return isRunning() && !map.gameOver(); }
    /// Returns whether the guide teaches this battle. The player can begin it without the coins that it costs.
    bool isLesson() const { return m_setup.ftueBattle; }
    bool isVictory(const DoBattle_ReturnData& reply) const { return battle::countsAsWon(m_setup, reply.attackerWins); }
    /// Returns whether leaving the game now would lose the battle. Nothing is lost in the tutorial's battles and in
    /// tests.
    bool isAtStake() const { return isBeingFought() && !m_isTest && !isLesson(); }
    /// Simulates and updates the battle. Called once a frame while it is shown.
    void update(double seconds);
    /// Requests a pending result, and continues a battle whose window is hidden.
    void update() override;
    /// Ends the countdown. Called for the first placement or power, or when the time is up.
    void ForceStartBattle();

    // ---- The player's inputs. Positions are in thousandths of a cell.
    const std::vector<CohortPlacementGroup>& cohortPlacementGroups() const { return m_cohortCards; }
    bool CanPlaceTroop() const { return isRunning(); }
    bool CanPlacePower() const { return isRunning(); }
    /// Moves a formation that would extend over the edge. Returns false if the rules refuse the input, without a
    /// message.
    bool AddPlacementOrTacticIfValid(TacticalSetup input);
    /// The points that the player can still spend. Powers cost points; cohorts earn them when they are placed or
    /// defeated.
    int numTacticalPoints() const;
    bool canPay(eTacticalPowers power) const;

    // ---- Coins
    int getCurrentCost() const { return m_currentCost; }  // of the attack with the cohorts placed so far
    int priceOfDefeat() const;  // additional cost of the next attack on the same enemy after a defeat
    BattlePrice price() const;  // of the whole attack
    int priceOf(const CohortPlacementGroup& card) const;  // additional cost of placing this cohort

    // ---- The server's result. Valid until the next battle.
    const DoBattle_ReturnData* result() const { return m_result ? &*m_result : nullptr; }
    /// Returns whether a battle is over, but its result hasn't arrived. The client asks again until it does, also after
    /// a restart.
    bool isWaitingForResult() const { return m_unanswered.has_value(); }
    /// Requests the result of a battle that was pending when the player left the world.
    void resume();
    void forget() override;

    /// Returns to the scene that the battle was started from.
    void leave();

    /// Returns whether this class shows the errors of a call, so that the general error message isn't needed.
    static bool showsErrorsOf(std::string_view callName);

private:
    enum class CircleKind { None, Lesser, Greater };
    static CircleKind circleKindOf(const Building& building);
    /// Calls the function of ShardHandling for the displayed city.
    void writeUntilPublished(int64_t lastUpdateWithoutChange, std::function<void(Shard&)> change) const;

    bool isRunning() const { return m_mode == ClientBattleMode::BattleRun && isBattleOn(map.mapState); }
    void start(int64_t shardID, int32_t legionID, IPoint target, Target targetType, bool cameFromShard);
    void beginCountdown();
    void preBattleCallback(const PreBattle_ReturnData& reply);
    void takeRefusal(const PreBattle_ReturnData& reply);
    void LockBattleCallback(const LockBattle_ReturnData& reply);
    bool prepare(const CommonPreBattle_ReturnData& reply, std::vector<int32_t> defenderCards);
    void showRefusal(const CommonPreBattle_ReturnData& reply, CircleKind attackedCircle = CircleKind::None);
    void HandleErrorInLoadingScreen(ErrorCodes code, CircleKind attackedCircle = CircleKind::None);
    std::string explainError(ErrorCodes code, CircleKind attackedCircle) const;
    bool meansCircleIsTaken(ErrorCodes code, CircleKind attackedCircle) const;
    void silenceStoneCircle(int64_t updateID, IPoint tile) const;
    void clear();
    void simulate(double seconds);

    bool ValidatePlacementOrTactic(TacticalSetup& input) const;
    void recalcBattleCost();
    int costAfter(int defeats) const;
    int payable(int cost) const;
    void updateCohortCards();

    void sendBattleToServer();
    DoBattleParams requestForResult() const;
    void askWhetherEnded();
    void sendUnanswered();
    void DoBattleCallback(const DoBattle_ReturnData& reply);
    void takeOver(const DoBattle_ReturnData& reply, const DoBattleParams& request);
    void changeCity(const DoBattle_ReturnData& reply, const DoBattleParams& request) const;
    void storeUnanswered() const;
    std::string settingOfUnanswered() const;

    Client& m_client;
    ClientBattleMode m_mode = ClientBattleMode::None;
    PreBattleParams m_target;
    bool m_cameFromShard = true;
    Legion m_legion;
    battle::BattleSetup m_setup;
    std::unique_ptr<battle::SBattles> m_battle;
    std::vector<CohortPlacementGroup> m_cohortCards;

    int32_t m_checksum = 0;  // of the defenders; sent back when the player attacks
    BattleCostTypes m_enemyType{};
    int m_defeatCount = 0;
    int m_attackIPCost = 0;
    int m_currentCost = 0;
    std::vector<InPlayAccountCard> m_accountCardsInPlay;  // at the beginning of the battle; they determine the costs
    int64_t m_lastFrame = 0;                              // in milliseconds of the machine's clock
    double m_secondsAhead = 0;  // simulated while the window was hidden; the next frame leaves them out
    bool m_hasSlept = false;    // the machine has slept during this battle, so the server may have ended it
    int m_tacticalPoints = 0;   // at the beginning of the battle
    int m_tacticalPointsSpent = 0;
    bool m_isTest = false;
    bool m_isAskingForLock = false;

    // From the lock's answer, for the call that ends the battle
    int64_t m_attackerUID = 0;
    int64_t m_defenderUID = 0;
    int32_t m_attackingEntityID = -1;
    int32_t m_defendingEntityID = -1;

    int64_t m_reportID = -1;
    bool m_isDefence = false;
    std::optional<DoBattle_ReturnData> m_reportedResult;  // shown when the replay of a report ends
    std::optional<DoBattleParams> m_unanswered;           // the player's inputs, until the result has arrived
    bool m_isAskingForResult = false;
    int64_t m_nextRequest = 0;  // of the result; in milliseconds of the clock
    int m_numRequests = 0;
    int m_numFaults = 0;  // answers without a result
    std::optional<DoBattle_ReturnData> m_result;
    Lifetime m_lifetime;
};
