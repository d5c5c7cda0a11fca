#pragma once

#include "client/battle/FortRepairs.h"
#include "screens/battle/map/BattleMapView.h"
#include "screens/battle/map/BattleUnderlayQuad.h"

/// Draws a fort's plan on the battlefield: its items, the item being placed, and the area of repairs. The panel decides
/// what happens.
class FortField {
public:
    static constexpr float kHighestItem = 3.4f;  // in cells

    FortField(const FortPlans& plans, const FortRepairs& repairs, const BattleFormationPlacementManager& placement);

    /// Returns the plan's items as troops and buildings of a battle, for the view to draw.
    const BattleMapCreator& objects() const { return m_objects; }
    /// Returns an army with everything that a fort can hold, so that the view loads these pictures.
    static ShardArmy_Army armyOfAllItems();
    void setView(BattleMapView& view);

    /// Called once a frame, before the view draws.
    void update();
    /// Shows the range of an item at a cell, or hides the circle if it has none.
    void showRange(uint8_t type, battle::Cell cell);
    void hideRange();

    battle::Cell cellAt(QPointF pixel) const;
    /// Returns the cell of the item whose picture is at a pixel. A tall item also covers the ground behind it, so this
    /// can differ from cellAt(). `typeOn` returns the type of the item on a cell; 0 = none.
    battle::Cell itemCellAt(QPointF pixel, const std::function<uint8_t(battle::Cell)>& typeOn) const;
    BattleUnderlayQuad::Arrow arrowAt(QPointF pixel) const;
    // The flag marks the centre of repairs.
    bool isFlagAt(QPointF pixel) const;
    bool isFlagDragged = false;

private:
    void SpawnPlanObjects();
    void add(const CityDefenseItem& item, int number);
    void draw(BattleBrush& brush) const;
    void drawPlacement(BattleBrush& brush) const;
    void drawRepairs(BattleBrush& brush) const;

    const FortPlans& m_plans;
    const FortRepairs& m_repairs;
    const BattleFormationPlacementManager& m_placement;
    BattleMapView* m_view = nullptr;
    BattleMapCreator m_objects;
    BattleUnderlayQuad m_quad;
    std::vector<BattleFormationPlacementManager::WallPreview> m_walls;
    struct Shown {
        int edition = -1;        // of the plan
        battle::Cell movedFrom;  // the cell of an item that is being moved; the plan is drawn without it
        uint8_t type = 0;        // of the item that is being placed
        battle::Cell position;
        BattleFormationPlacementManager::WallRect walls;
        bool operator==(const Shown&) const = default;
    };
    Shown m_shown;
    uint8_t m_rangeType = 0;  // type of the item whose range is shown
};
