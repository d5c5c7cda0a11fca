#pragma once

#include "client/battle/BattleFormationPlacementManager.h"
#include "client/battle/FortRepairs.h"
#include "screens/battle/fort/FortField.h"
#include "ui/BehaviourPanel.h"
#include "ui/GoodsTile.h"
#include "ui/PriceButton.h"

/// The plan of a fort. Its points and costs are at the left, the items to build at the bottom. A damaged fort has to be
/// repaired before its plan can be changed.
class PnlFortPlanning : public ui::Panel<"battle/fort/PnlFortPlanning"> {
public:
    static constexpr SceneSet kScenes{SceneKind::Battle};
    explicit PnlFortPlanning(const Opening& opening);
    ~PnlFortPlanning() override;
    void Init();

    void OnCustomClose() override { CancelEditingFort(); }
    bool ClosePopup() override;
    bool closesOnEscape() const override { return true; }

private:
    using State = FortPlanningState;

    void onFrame(double seconds);  // since the last frame
    void refresh();                // called after changes
    void setUpField();
    void setUpButtons();

    // ---- Display
    void UpdateInfo();
    void UpdateFortPointsSection();
    void PopulateResources();
    void UpdateTimeText();
    void UpdateRepairButton();
    void placeConfirmButtons();

    // ---- Cards
    void AddCohortCards();
    void UpdateCohortCards();
    void updateNote();
    void select(uint8_t type);  // 0 = none
    void SetDeleteMode(bool isOn);

    // ---- Input on the field
    void tap(QPointF pixel);
    bool beginDrag(QPointF pixel);
    void drag(QPointF pixel);
    void drop();
    battle::Cell plannedCellAt(QPointF pixel) const;
    bool isPlacementAt(QPointF pixel) const;
    void EndPlacement();
    void putAsidePlacement();
    void ConfirmPlacement();
    void DeleteItemAt(QPointF pixel);

    // ---- Actions
    void SaveFort();
    void Repair();
    void DeleteAll();
    void CancelEditingFort();
    void ExitWithoutSaving();
    void askToReload();

    FortPlans m_plans;
    FortRepairs m_repairs;
    BattleFormationPlacementManager m_placement;
    FortField m_field;
    QPointer<BattleMapView> m_view;  // the window may be destroyed before the panel

    enum class Drag { None, Object, Wall, Flag };
    Drag m_drag = Drag::None;
    Direction m_wallDirection{};
    battle::Cell m_lastDragCell;  // under the pointer at the last change
    battle::Cell m_dragOffset;    // offset from the dragged item to the pointer

    Item m_side{root, "LeftPanel"};
    Item m_top{m_side, "top"};
    Label m_title{m_top, "txtTitle"};
    Label m_ringNumber{m_top, "ring/txtRing"};  // in the round gauge: unused points, or the percentage of a repair
    Label m_ringCaption{m_top, "ring/txtRingWord"};
    Slider m_slider{m_top, "SliderRepair"};
    Label m_points{m_top, "txtFortPoints"};
    Label m_pointsCaption{m_top, "txtFortPointsWord"};
    Item m_costs{m_top, "ResourceCostSection"};
    Label m_costHeading{m_costs, "txtResourceCostHeading"};
    ui::GoodsTile m_time{m_costs, "txtTime"};
    Label m_noteTitle{m_side, "note/txtNoteTitle"};
    Label m_note{m_side, "note/txtRepairMessage"};
    Button m_cancel{m_side, "saveAndExitButtons/btnCancelEditingFort"};
    ui::PriceButton m_save{m_side, "saveAndExitButtons/btnSaveFort"};
    ui::PriceButton m_repair{m_side, "saveAndExitButtons/btnRepair"};
    Item m_available{root, "AvailableTroopsPanel"};
    Group m_cards{m_available, "Content"};
    Toggle m_delete{m_available, "btnDelete"};
    Button m_deleteAll{m_available, "btnDeleteAll"};
    Item m_placementButtons{root, "topRightBtns"};
    Button m_confirm{m_placementButtons, "btnConfirmPlacement"};
    Button m_cancelPlacement{m_placementButtons, "btnCancelPlacement"};

    struct Card {
        Button button;
        uint8_t type;
    };
    std::vector<Card> m_cardList;
    uint8_t m_selected = 0;
    // The values that are shown at present
    std::optional<State> m_state;
    int m_edition = -1;  // of the plan
    bool m_isLeaving = false;
};
