#pragma once

#include "screens/empire/CapitalTrade.h"
#include "screens/empire/PlacePage.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"
#include "ui/Steppers.h"
#include "ui/TabSystem.h"
#include "ui/TimeLeft.h"

/// The page of a place on the empire map: its owner, its yield, and what the player can do with it. It opens beside the
/// place and is reused for the next one.
class PnlEmpireCity : public ui::Panel<"empire/PnlEmpireCity"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(int64_t shardID);
    void OnCustomClose() override;
    bool ClosePopup() override;

    void SetSelected(int64_t shardID);
    int64_t selected() const { return m_shardID; }

private:
    void setUpTabs();
    void refresh();
    void updateCollectors();
    void updateClaim();
    void sendPoints();
    void capture();
    void sendCollectors();
    void updateJoin();
    void updateMarchToSacredSpace() const;
    void march();
    void followPlace() const;
    void goTo(int64_t shardID);
    void enter();
    void showHelp();
    int64_t selectedCity() const;  // in PnlEmpireCitySelector; selected() is the place that this panel shows
    int64_t collectorsTarget() const;
    int unitsToCollect() const;

    int64_t m_shardID = -1;
    PlacePage m_page;

    ui::TabSystem m_tabs{content, "TabSystem"};
    Item m_heading{content, "HeadingSection"};
    Button m_viewStronghold{m_heading, "btnViewStronghold"};  // to the stronghold that locks this place
    ui::PriceButton m_capture{content, "BottomButtonsSection/BtnAttemptCapture"};

    // Three buttons send the legion of selectedCity(): to a sacred space, to a city, and to places that can be claimed.
    ui::PriceButton m_marchToSacredSpace{content, "BottomButtonsSection/btnSendLegion"};
    Button m_marchToCity{content, "btnMarchToCity"};
    Button m_marchToClaim{content, "ControlOrDefenseSection/att/btnSendLegion"};
    ui::PriceButton m_join{content, "BottomButtonsSection/btnJoinCity"};

    Item m_control{content, "ControlOrDefenseSection"};
    Button m_viewOwner{m_control, "def/btnViewOwner"};
    Button m_viewAttacker{m_control, "att/btnViewAttacker"};
    ui::LimitStepper m_points{m_control, "contIPAndClaim/Stepper"};
    ui::PriceButton m_sendPoints{m_control, "contIPAndClaim/BtnSpendIP"};

    Item m_collect{content, "ForagersSection"};
    ui::LimitStepper m_collectors{m_collect, "Stepper"};
    ui::PriceButton m_sendCollectors{m_collect, "BtnSendCollectors"};

    ui::TimeLeft m_timeUntilRaid{content, "StrongholdSection/txtTimeUntilNextInvasion"};
    ui::TimeLeft m_timeUntilOpen{content, "SacredSpacesSection/opens"};
    Item m_market{content, "CapitalBuySellSection"};
    ui::Rows<MarketWare> m_wares{m_market, "grid"};
    CapitalTrade m_trade{canvas, root, content, [this] { OnCustomClose(); }};
};
