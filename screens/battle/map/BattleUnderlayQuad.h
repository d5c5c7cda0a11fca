#pragma once

#include "client/battle/BattleFormationPlacementManager.h"
#include "screens/battle/map/BattleBrush.h"

/// The marker below an item that is being placed, with an arrow at each side that moves it by a cell. Walls have a
/// second arrow at each side, which extends them.
class BattleUnderlayQuad {
public:
    /// `cell` is the item's cell with the lowest coordinates, `size` its length in cells, `reach` how far a wall
    /// extends.
    void place(battle::Cell cell, int size, const BattleFormationPlacementManager::WallRect& reach,
               bool hasDoubleArrows);
    void draw(BattleBrush& brush, QColor colour) const;

    struct Arrow {
        Direction direction = Direction::none;
        bool isDouble = false;  // the second arrow, which extends a wall
    };
    /// Returns the arrow at a pixel; Direction::none = no arrow.
    Arrow arrowAt(const engine::MapCamera& camera, QPointF pixel) const;

private:
    std::vector<Arrow> arrows() const;
    QVector3D positionOf(Arrow arrow) const;

    // Distances in cells
    static constexpr double arrowOffset = 1.25;    // from the middle of the item's outermost cell to the first arrow
    static constexpr double extArrowOffset = 1.5;  // from the first arrow to the second, plus the wall's reach
    QVector3D m_middle;
    int m_size = 1;
    BattleFormationPlacementManager::WallRect m_reach;
    bool m_hasDoubleArrows = false;
};
