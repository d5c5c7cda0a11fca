#pragma once

#include "client/battle/FortRepairs.h"
#include "screens/battle/map/BattleMapView.h"
#include "screens/battle/map/BattleUnderlayQuad.h"

/// A fort's plan on the battlefield: what stands there, what is in the player's hand, and what a repair would reach. It
/// only draws; the panel decides.
class FortField {
public:
    FortField(const FortPlans& plans, const FortRepairs& repairs, const BattleFormationPlacementManager& placement);

    /// For the view: the plan as if a battle were about to begin.
    const BattleMapCreator& objects() const { return m_objects; }
    /// The view reads pictures only of those who may stand here.
    static ShardArmy_Army everybodyWhoMayStandHere();
    void setView(BattleMapView& view);

    /// Once a frame, before the view shows anything.
    void update();
    /// How far what stands or would stand at a cell shoots; none hides the circle.
    void showReach(uint8_t type, battle::Cell cell);
    void hideReach();

    battle::Cell cellAt(QPointF pixel) const;
    /// The cell on which stands what is seen there: a tower hides those behind it. `typeOn` tells what is on a cell; 0
    /// = nothing.
    battle::Cell footAt(QPointF pixel, const std::function<uint8_t(battle::Cell)>& typeOn) const;
    BattleUnderlayQuad::Arrow arrowAt(QPointF pixel) const;
    bool isFlagAt(QPointF pixel) const;
    bool isFlagLifted = false;

private:
    void SpawnPlanObjects();
    void add(const CityDefenseItem& item, int number);
    void draw(BattleBrush& brush) const;
    void drawPlacement(BattleBrush& brush) const;
    void drawRepairs(BattleBrush& brush) const;
    void drawGround(BattleBrush& brush, QRectF cells, QColor colour, double alpha) const;

    const FortPlans& m_plans;
    const FortRepairs& m_repairs;
    const BattleFormationPlacementManager& m_placement;
    BattleMapView* m_view = nullptr;
    BattleMapCreator m_objects;
    BattleUnderlayQuad m_quad;
    std::vector<BattleFormationPlacementManager::WallPreview> m_walls;
    struct Shown {
        int edition = -1;
        battle::Cell lifted;  // what is in his hand doesn't stand in the plan
        uint8_t type = 0;
        battle::Cell at;
        int left = 0, right = 0, top = 0, bottom = 0;
        bool operator==(const Shown&) const = default;
    };
    Shown m_shown;
    uint8_t m_reachOf = 0;  // whose circle is shown
};
