#pragma once

#include "screens/empire/ArmyList.h"
#include "ui/BehaviourPanel.h"
#include "ui/EmpirePanelEnums.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"
#include "ui/Segments.h"
#include "ui/SmallOptionsPanel.h"

/// Lists the armies on one side of a place: its attackers or its defenders. The player can give orders to own legions
/// here, and attack enemies.
class PnlEmpireDockingUI : public ui::Panel<"empire/PnlEmpireDockingUI"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    /// `hostile`: lists the place's attackers, else its defenders.
    void Init(int64_t shardID, bool hostile);

private:
    struct Kinds {  // the kinds of armies in the list
        bool hasBarbarians = false;
        bool hasLegions = false;
        bool operator==(const Kinds&) const = default;
    };

    void refresh();
    void showFilters(const std::vector<ArmyRow>& armies);
    void choose(const ArmyRow& army);
    void updateAttack();
    void launchAttack();

    int64_t m_shardID = -1;
    bool m_hostile = false;
    ui::EnemyFilterTypes m_filter = ui::EnemyFilterTypes::none;
    ArmyRow m_chosen;  // without a name if none is chosen
    Kinds m_shownKinds;

    ui::Rows<ArmyRow> m_armies{content, "leftSide/armies"};
    ui::Segments m_filters{content, "leftSide/filterButtons"};
    Button m_info{content, "rightSide/btnMoreInfo"};
    Button m_orders{content, "rightSide/btnOrders"};
    ui::PriceButton m_attack{content, "rightSide/btnLaunchAttack"};
    ui::SmallOptionsPanel m_legionChoice{content, "contSelectLegionToAttackWith"};
};
