#pragma once

#include "client/battle/FortPlans.h"

/// What the player has in his hand over a fort's plan: something new, or something of the plan that he has picked up.
/// It always stands where it may. A new wall is stretched to a rectangle of walls.
class BattleFormationPlacementManager {
public:
    using Direction = LeftRightUpDownEnum;

    explicit BattleFormationPlacementManager(FortPlans& plans) : m_plans(plans) {}

    bool IsPlacing() const { return m_type != 0; }
    bool placementPreview() const { return IsPlacing() && m_isNew; }
    uint8_t battleObjectType() const { return m_type; }
    battle::Cell lastGoodPos() const { return m_at; }
    battle::Cell initialFormationPos() const { return m_from; }  // where what he moves stands in the plan
    bool isWallPreview() const;
    /// Does it stand there, as it is shown?
    bool covers(battle::Cell cell) const;

    /// Something new, at the free place nearest to where he looks.
    void ActivatePreview(uint8_t type, battle::Cell near);
    bool pickUp(battle::Cell cell);

    void HandleFormationMovement(battle::Cell pointer);  // pulled along the ground
    void MoveNear(battle::Cell pointer);                 // at once to the free place nearest to there
    void DoOnPressArrow(Direction direction);

    /// False where the plan refuses it; nothing is in his hand afterwards.
    bool ConfirmPlacement();
    void EndPlacement();

    // ---- Walls. Distances from the anchor, which stands at `lastGoodPos`.
    struct WallRect {
        int left = 0, right = 0, top = 0, bottom = 0;
    };
    const WallRect& wallRect() const { return m_rect; }
    void ExtendWallRect(Direction direction, int amount);
    struct WallPreview {
        battle::Cell cell;
        bool isValid;
    };
    /// One for each cell of the rectangle that could take a wall, valid as far as the fort points reach. If there are
    /// more than a fort may have, only the anchor counts.
    std::vector<WallPreview> ShowWallsInRect() const;

private:
    bool CheckIfCanPlaceAtPoint(battle::Cell cell);
    battle::Cell findClosestValidPlacement(battle::Cell from);
    void ClampWallRectWhileMoving();

    FortPlans& m_plans;
    uint8_t m_type = 0;  // none
    bool m_isNew = false;
    battle::Cell m_from, m_at;
    battle::DefenseMap m_map{};  // without what he moves
    WallRect m_rect;
};
