#pragma once

#include "client/empire/EmpireMovers.h"
#include "model/records/Legions.h"
#include "ui/BehaviourPanel.h"
#include "ui/LegionBanner.h"
#include "ui/RadialUIHelper.h"
#include "ui/RingEnums.h"
#include "ui/SmallOptionsPanel.h"
#include "ui/TimeLeft.h"

struct MoveLegionParams;

/// The ring around a mover on the empire map, with its owner and goal. Movers are legions, armies of barbarians,
/// collectors and ships. The player's legions get their orders here.
class PnlEmpireLegion : public ui::Panel<"empire/PnlEmpireLegion"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(int64_t moverID);

    int64_t selected() const { return m_moverID; }
    /// Asks whether the legion marches as a friend or an enemy, then sends it.
    void askHowToMarch(int64_t targetShardID);
    /// Enters the place at which the legion stands, or explains why it can't.
    void enter();
    bool ClosePopup() override;

private:
    std::optional<MoveableSpriteData> findMover() const;
    void SetupBanner(const MoveableSpriteData& mover);
    void focusHome(const MoveableSpriteData& mover) const;
    /// Everything that the buttons depend on.
    struct Situation {
        int64_t shardID = -1;  // where the mover stands, or its goal
        bool isMoving = false;
        bool isCancelled = false;  // the legion was called back
        size_t numAttackers = 0;   // the player's legions that could attack it
        std::string refusal;       // why it can't get orders, or can't be attacked, and for how long
        std::string armies;        // of barbarians
        std::string departure;     // of barbarians: when they leave the place
        bool isBarred = false;     // barbarians at the place keep legions from marching on
        bool operator==(const Situation&) const = default;
    };
    Situation findSituation() const;
    void refresh();
    void showNeeds() const;
    void SetupButtons();
    void offerOrders(const Legion& legion);
    void offerGoals();
    /// `refusal`: why the order can't be given now; empty = it can. `body`: replaces the order's usual explanation.
    void AddButton(ui::EmpireLegionPanelFunctions order, Action action, const std::string& refusal = {},
                   const std::string& body = {});
    void askToTurnBack(const std::string& question, const Action& turnBack);
    void offerAttack(const MoveableSpriteData& enemy);
    void offerMarch(const MoveableSpriteData& enemy);
    void layButtons();
    void chooseTarget();
    void march(const MoveLegionParams& request);
    void followMover();

    int64_t m_moverID = -1;
    Situation m_situation;
    ui::RadialUIHelper m_ring{root, "ring"};
    ui::LegionBanner m_banner{root, "LegionBanner"};
    ui::TimeLeft m_time{root, "txtTime"};
    ui::SmallOptionsPanel m_legionChoice{root, "contSelectLegionToAttackWith"};
};
