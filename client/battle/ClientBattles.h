#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/battle/BattleMapCreator.h"
#include "client/battle/CohortPlacementGroups.h"
#include "model/city/Threats.h"
#include "model/records/BattleCalls.h"

class Client;
struct Report_Battle;
class Shard;

/// One battle of the player's, from the order to attack to what the server makes of it. The client scouts and fights;
/// the server fights the same battle again from the player's inputs and decides.
///     client.battles.PreBattle(shardID, legionID, x, y, ClientBattles::Target::Building);   // opens the battle scene
class ClientBattles : public ClientPart {
public:
    explicit ClientBattles(Client& client);

    enum class Target { Other = -1, Entity = 2, Building = 3 };

    // ---- The order to attack. False where the rules refuse it; nothing is shown then.
    bool PreBattle(int64_t shardID, int32_t legionID, int mapX, int mapY, Target targetType);
    bool PreBattleCityWatch(int64_t shardID, int mapX, int mapY, Target targetType);
    bool PreBattle_Empire(int64_t shardID, int32_t legionID, int32_t targetLegionID);
    bool PreBattle_Empire_Invasion(int64_t shardID, int32_t legionID, int32_t invasionID);

    /// A battle against nobody's camp, which no server hears of: for the gallery and for whoever tries out armies.
    bool openTest(const ShardArmy_Army& defenders, const Legion& legion, std::vector<int32_t> attackersResearch,
                  int tacticalPoints);

    /// A battle of the past, as its report tells it. False when it can't be fought again.
    bool startFromReport(const Report_Battle& report, bool cameFromShard);
    int64_t reportID() const { return m_reportID; }  // of the battle being shown again; -1 none
    bool isDefence() const { return m_isDefence; }   // and its report belongs to who was attacked

    // ---- The battle
    BattleMapCreator map;
    const battle::SBattles* currentBattle() const { return m_battle.get(); }
    ClientBattleMode currentBattleMode() const { return m_mode; }
    const Legion& currentSetupLegion() const { return m_legion; }
    /// Takes over what the player has changed in his legion before the attack; false when there is nothing new.
    bool updateSetupLegion();
    const ShardArmy_Army& currentArmy() const { return m_setup.defenders; }
    const std::vector<int32_t>& attackersResearch() const { return m_setup.attackersResearch; }
    bool cityWatchBattle() const { return m_target.legionID == kCityWatchLegionID; }
    BattleCostTypes prebattleEnemyType() const { return m_enemyType; }
    int attackIPCost() const { return m_attackIPCost; }
    /// The attack button: the enemy is locked, and the countdown begins with the server's word.
    void DoBattle();
    bool isAskingForLock() const { return m_isAskingForLock; }
    /// He fights just now. That needs no line, and nothing may take his place from him.
    bool isBeingFought() const { return isRunning() && !map.gameOver(); }
    /// Who leaves the game now has lost it. A lesson costs nobody anything, nor does a test.
    bool isAtStake() const { return isBeingFought() && !m_isTest && !m_setup.ftueBattle; }
    /// One frame.
    void update(double seconds);
    /// Asks for what came of the last one, and goes on with one that nobody draws: its window is hidden.
    void update() override;
    /// Ends the countdown: with the first placement or power, or when it has run out.
    void ForceStartBattle();

    // ---- The player's inputs. Positions are thousandths of a cell.
    const std::vector<CohortPlacementGroup>& cohortPlacementGroups() const { return m_cards; }
    bool CanPlaceTroop() const { return isRunning(); }
    bool CanPlacePower() const { return isRunning(); }
    /// May move a formation that would reach over the edge. False without a word when the rules refuse it.
    bool AddPlacementOrTacticIfValid(TacticalSetup input);
    /// What he can still spend: powers cost them, cohorts placed and defeated earn them.
    int numTacticalPoints() const;

    // ---- Coins
    int getCurrentCost() const { return m_currentCost; }
    int priceOfDefeat() const;  // what the next attack on the same enemy costs more
    BattlePrice price() const;
    int priceOf(const CohortPlacementGroup& card) const;  // what placing it adds

    // ---- What the server decided. It stays until the next battle.
    const DoBattle_ReturnData* result() const { return m_result ? &*m_result : nullptr; }
    /// The battle is fought, but the server has not answered yet. It is asked again until it does, also after a
    /// restart.
    bool isWaitingForResult() const { return m_unanswered.has_value(); }
    /// The player is in his world again: whatever was left open there is asked for.
    void resume();
    void forget() override;

    /// Back to where he came from.
    void leave();

    /// Refusals of these calls are told here, not by the floating word that tells of all others.
    static bool tellsOfRefusals(std::string_view callName);

private:
    struct TargetData {
        int64_t shardID = -1;
        int32_t legionID = -1;
        int mapX = -1;
        int mapY = -1;
        int type = -1;
    };
    /// How a town on the map changes with an answer, at once and again over each update that lacks it.
    void predict(int64_t updateID, std::function<void(Shard&)> change) const;

    bool isRunning() const
    {
        return m_mode == ClientBattleMode::BattleRun &&
               (map.mapState == BattleMapState::Setup || map.mapState == BattleMapState::ViewingBattle);
    }
    void start(const TargetData& target, bool cameFromShard);
    void begin();
    void preBattleCallback(const PreBattle_ReturnData& reply);
    void LockBattleCallback(const LockBattle_ReturnData& reply);
    bool prepare(const CommonPreBattle_ReturnData& reply, std::vector<int32_t> defenderCards);
    void refused(const CommonPreBattle_ReturnData& reply, int hint);
    void HandleErrorInLoadingScreen(int errorCode, int hint);
    bool takesStoneCircle(int errorCode, int hint) const;
    void silenceStoneCircle(int64_t updateID, int x, int y) const;
    void clear();

    bool ValidatePlacementOrTactic(TacticalSetup& input) const;
    void recalcBattleCost();
    int costAfter(int defeats) const;
    int reduced(int cost) const;
    void updateCards();

    void sendBattleToServer();
    void send();
    void DoBattleCallback(const DoBattle_ReturnData& reply);
    void take(const DoBattle_ReturnData& reply, const DoBattleParams& asked);
    void changeCity(const DoBattle_ReturnData& reply, const DoBattleParams& asked) const;
    void remember() const;
    std::string keyOfUnanswered() const;

    Client& m_client;
    ClientBattleMode m_mode = ClientBattleMode::None;
    TargetData m_target;
    bool m_cameFromShard = true;
    Legion m_legion;
    battle::BattleSetup m_setup;
    std::unique_ptr<battle::SBattles> m_battle;
    std::vector<CohortPlacementGroup> m_cards;

    int32_t m_checksum = 0;
    BattleCostTypes m_enemyType{};
    int m_defeatCount = 0;
    int m_attackIPCost = 0;
    int m_currentCost = 0;
    std::vector<InPlayAccountCard> m_cardsInPlay;  // when it began: costs go by them
    int64_t m_lastFrame = 0;                       // of the machine's clock
    int m_tacticalPoints = 0;                      // with which he came
    int m_tacticalPointsSpent = 0;
    bool m_isTest = false;
    bool m_isAskingForLock = false;

    // From the lock, for the call that ends the battle
    int64_t m_attackerUID = 0;
    int64_t m_defenderUID = 0;
    int32_t m_attackingEntityID = -1;
    int32_t m_defendingEntityID = -1;

    int64_t m_reportID = -1;
    bool m_isDefence = false;
    std::optional<DoBattle_ReturnData> m_reported;  // what a report says of its end
    std::optional<DoBattleParams> m_unanswered;
    bool m_isAsking = false;     // and on its way
    int64_t m_nextQuestion = 0;  // by the clock
    int m_questions = 0, m_faults = 0;
    std::optional<DoBattle_ReturnData> m_result;
    Lifetime m_lifetime;
};
