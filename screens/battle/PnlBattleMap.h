#pragma once

#include "battle/Cell.h"
#include "client/ClientEnums.h"
#include "screens/battle/BattleTroopBar.h"
#include "screens/battle/TacticalPowerButtons.h"
#include "screens/battle/map/BattleMapView.h"
#include "ui/BehaviourPanel.h"

#include <QElapsedTimer>

class ClientBattles;
struct BattleRewards;

/// A battle or its replay: the field, the player's cohorts and powers around it, and the result. Each frame advances
/// the battle.
class PnlBattleMap : public ui::Panel<"battle/PnlBattleMap"> {
public:
    static constexpr SceneSet kScenes{SceneKind::Battle};
    explicit PnlBattleMap(const Opening& opening);
    ~PnlBattleMap() override;
    void Init();
    bool ClosePopup() override;  // deselects a power

    BattleMapView& view() { return *m_view; }

private:
    void setUpField();
    void setUpControls();
    void onFrame();
    void updateControls();
    void onStateChanged(BattleMapState state);
    void updateAttackButtons();
    void UpdateBattleCostButtonText();
    void SetCurrentBattleCostText();
    void UpdateTimer();
    std::string advice() const;
    std::string explainWait() const;
    std::string adviceOnPrice() const;
    std::string timeToAttack() const;
    void updateNote();
    void UpdateRetreatButton();
    void PressRetreat();
    void retreat();
    void PressAutoResolve();
    bool isReplay() const;
    bool isFighting() const;
    bool isTutorialBattle() const;
    void showControls();
    void setUpLegionButton();
    void setUpPlayback();
    void pausePlayback(bool isPaused);
    void updateStrengths();

    // ---- Input on the field
    void tap(QPointF pixel);
    void HandlePowerPlace(QPointF point, bool wasOnEnemy);
    void PlaceTroopAtPoint(QPointF point);
    bool canPlace(const CohortPlacementGroup& card, battle::Cell& corner) const;
    bool isOccupied(const CohortPlacementGroup& card, battle::Cell cell) const;
    bool hitsNothing(eTacticalPowers power, QPointF point) const;
    void showRangeOfDefender(QPointF pixel);
    void onSelectionChanged();
    void updatePreview();

    void AnimateGainingTacticalPoint(QPointF from);
    void UpdateTacticalPointsText();

    void ShowBattleResult();
    void putAwayControls();
    std::string priceOfBattle() const;
    void setUpResultButtons();
    std::string explainMissingRewards(const BattleRewards& rewards, bool isVictory, bool hasDefeatedTroops) const;
    std::string explainNoRewards(bool isVictory, bool hasDefeatedTroops) const;

    ClientBattles& m_battles;
    QPointer<BattleMapView> m_view;  // the window may be destroyed before the panel
    QElapsedTimer m_clock;
    QPointF m_pointer;  // in pixels of the map

    Item m_main{root, "MainUI"};
    Item m_cameraButtons{m_main, "CameraRotatePanel"};
    Item m_timer{m_main, "imgTimerBackground", "caption"};
    Label m_noteBox{m_main, "imgInactivityTimer"};
    Item m_strengths{m_main, "strengths", "attackerShare"};
    Item m_attackRetreat{m_main, "AttackRetreatPanel"};
    Label m_cost{m_attackRetreat, "currentBattleCostCont"};
    Button m_retreat{m_attackRetreat, "btnRetreat"};
    Button m_resolve{m_attackRetreat, "btnResolve"};
    Button m_legionSetup{m_attackRetreat, "btnLegionSetup"};
    Item m_playback{m_attackRetreat, "BattlePlaybackControls"};
    Button m_pause{m_playback, "btnPause"};
    Toggle m_fastForward{m_playback, "tglFastForward"};
    Button m_attack{m_main, "btnAttack"};
    Item m_powersPanel{m_main, "TacticalPowersPanel"};
    Label m_points{m_powersPanel, "TacticalPoints"};
    Group m_flyingPoints{m_main, "flyingPoints"};
    Item m_waiting{m_main, "waiting"};
    Item m_end{root, "BattleEndPanel"};

    BattleTroopBar m_troops;
    TacticalPowerButtons m_powers;

    // The values that are shown at present
    std::optional<BattleMapState> m_state;
    bool m_hasSeenEnemy = false;
    std::string m_time;
    std::string m_note;
    int m_shownPoints = -1;   // tactical points
    int m_shownCost = -1;     // coins
    bool m_hasCoins = true;   // enough for the whole legion's battle
    int m_offeredPrice = -1;  // on the attack button; rises when the discount of an account card ends
    int m_retreatWait = -1;   // percent
    int m_numFlying = 0;      // tactical points on their way to the counter
    bool m_isResultShown = false;
    bool m_wasAskingForLock = false;  // the attack was ordered, and the server hadn't answered yet
    bool m_hasBegun = false;          // a troop has been placed
};
