#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/PoliticsPanelEnums.h"
#include "ui/TimeLeft.h"

class SenateHall;

/// The panel over the senate's hall: the side panel, the imperial points that the seat has earned, and the button of
/// the tribute hall. It opens the hall's other panels, one at a time.
class SenatePanel : public ui::Panel<"senate/SenatePanel"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Senate};
    void Init();

    /// Shows this panel of the hall and closes the others.
    void ShowPanel(ui::SenatePanelType type);
    // These functions open a panel, or close it if it is open already.
    void ShowGodsPanel() { toggle(ui::SenatePanelType::godsPanel); }
    void ShowAntechamberPanel() { toggle(ui::SenatePanelType::antechamber); }
    void ShowSenateTutorialPanel() { toggle(ui::SenatePanelType::senateTutorial); }

    void HideAllPanels() { ShowPanel(ui::SenatePanelType::none); }

private:
    void toggle(ui::SenatePanelType type);
    void beginVisit();
    void setUpSide();
    void UpdateOnce();  // shows the present state; called after every change
    void reportSeatChange();
    bool updatePower();
    QVariantList costs() const;
    void everySecond();
    void UpdateTributeHall();
    void UpdateImperialPointsCommodityIcon();
    void ClickedOnImperialPointsCommodityIcon();
    /// Moves the buttons after the camera has moved or the circle has turned.
    void followHall();

    ui::SenatePanelType m_curPanelType = ui::SenatePanelType::none;
    // The player's state at the last call of reportSeatChange()
    int m_seat = -1;  // -1 = none
    DateTime m_lastActionTime;
    int m_power = 0;
    SenateGods m_god = SenateGods::none;  // the god to whom `m_power` belongs

    SenateHall* m_hall = nullptr;
    Item m_side{root, "side"};
    ui::TimeLeft m_rulingTime{m_side, "CurrentGod/txtTime"};
    ui::TimeLeft m_nextActionTime{m_side, "nextActionTimeCont/txtNextActionTime"};
    Button m_gods{m_side, "btnToggleGodsPanel"};
    Button m_points{root, "ImpPointsComCircle"};
    Item m_tribute{root, "btnOpenTributeHallParent"};
    ui::TimeLeft m_restockingTime{m_tribute, "txtTime"};
    Lifetime m_curPanel;  // until m_curPanelType changes: a panel that closes afterwards doesn't reset it
};
