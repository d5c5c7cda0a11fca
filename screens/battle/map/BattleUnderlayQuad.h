#pragma once

#include "client/battle/BattleFormationPlacementManager.h"
#include "screens/battle/map/BattleBrush.h"

/// The marker below an item that is being placed, with an arrow at each side that moves it by a cell. Walls have a
/// second arrow at each side, which extends them.
class BattleUnderlayQuad {
public:
    using Direction = LeftRightUpDownEnum;

    /// `cell` is the item's cell with the lowest coordinates, `size` its length in cells, `reach` how far a wall
    /// extends.
    void place(QPoint cell, int size, const BattleFormationPlacementManager::WallRect& reach, bool hasDoubleArrows);
    void draw(BattleBrush& brush, QColor colour) const;

    struct Arrow {
        Direction direction = Direction::none;
        bool isDouble = false;
    };
    /// Returns the arrow at a pixel; Direction::none = no arrow.
    Arrow arrowAt(const engine::MapCamera& camera, QPointF pixel) const;

private:
    QVector3D positionOf(Arrow arrow) const;

    // Cells from the middle of the item's outermost cell to the first arrow, and from there to the second. The length
    // of a wall is added to the latter.
    static constexpr double arrowOffset = 1.25;
    static constexpr double extArrowOffset = 1.5;
    QVector3D m_middle;
    int m_size = 1;
    BattleFormationPlacementManager::WallRect m_reach;
    bool m_hasDoubleArrows = false;
};
