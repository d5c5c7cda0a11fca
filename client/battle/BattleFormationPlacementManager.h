#pragma once

#include "client/battle/FortPlans.h"

using Direction = LeftRightUpDownEnum;

/// Returns the step to the next cell. Columns are counted from right to left.
constexpr battle::Cell stepOf(Direction direction)
{
    using enum Direction;
    switch (direction) {
    case left: return {1, 0};
    case right: return {-1, 0};
    case up: return {0, -1};
    case down: return {0, 1};
    default: return {};
    }
}

/// The item that the player is placing on a fort's plan: a new one, or one of the plan that is being moved. It is
/// always shown at a valid place. A new wall can be extended to a rectangle of walls.
class BattleFormationPlacementManager {
public:
    explicit BattleFormationPlacementManager(FortPlans& plans) : m_plans(plans) {}

    bool IsPlacing() const { return m_type != 0; }
    /// Returns whether a new item is being placed.
    bool placementPreview() const { return IsPlacing() && m_isNew; }
    uint8_t battleObjectType() const { return m_type; }
    battle::Cell lastGoodPos() const { return m_cell; }
    battle::Cell initialFormationPos() const { return m_initialCell; }  // the item's place in the plan before the move
    bool isWallPreview() const;
    /// Returns whether the item, as it is shown, covers the cell.
    bool covers(battle::Cell cell) const;

    /// Begins to place a new item, at the valid place nearest to `near`.
    void ActivatePreview(uint8_t type, battle::Cell near);
    /// Begins to move the item at `cell`. Returns false if there is none.
    bool pickUp(battle::Cell cell);

    /// Drags the item: it follows the pointer where the plan has room, and otherwise stays where it is.
    void HandleFormationMovement(battle::Cell pointer);
    /// Moves the item to the valid place nearest to the pointer, however far that is.
    void MoveNear(battle::Cell pointer);
    void DoOnPressArrow(Direction direction);

    /// Returns false if the plan doesn't allow it. Ends the placement in any case.
    bool ConfirmPlacement();
    /// Ends the placement because the player turns to something else. A rectangle of walls is placed, since it took the
    /// player many steps; a single item isn't. Returns whether any walls were placed.
    bool endButKeepWalls();
    void EndPlacement();

    // ---- Walls. Distances in cells from the first wall, which stands at `lastGoodPos`.
    struct WallRect {
        int left = 0;
        int right = 0;
        int top = 0;
        int bottom = 0;
        bool operator==(const WallRect&) const = default;
    };
    const WallRect& wallRect() const { return m_rect; }
    /// Returns whether the player has extended a new wall beyond its first cell.
    bool isWallDrawnOut() const;
    /// Moves one side of the rectangle by `step` cells. Cells are counted to the left and down, so a step to the right
    /// or up is negative.
    void ExtendWallRect(Direction side, int step);
    struct WallPreview {
        battle::Cell cell;
        bool isValid;
    };
    /// Returns the cells of the rectangle that could take a wall. Walls are valid until the fort points are used up. If
    /// the rectangle has more cells than the fort may have walls, only the first wall is valid.
    std::vector<WallPreview> ShowWallsInRect() const;

private:
    bool CheckIfCanPlaceAtPoint(battle::Cell cell);  // if so, moves the item there
    battle::Cell findClosestValidPlacement(battle::Cell from);
    void ClampWallRectWhileMoving();

    FortPlans& m_plans;
    uint8_t m_type = 0;  // 0 = nothing is being placed
    bool m_isNew = false;
    battle::Cell m_initialCell;  // before the move
    battle::Cell m_cell;         // where the item is shown
    battle::DefenseMap m_map{};  // without the item that is being moved
    WallRect m_rect;
};
