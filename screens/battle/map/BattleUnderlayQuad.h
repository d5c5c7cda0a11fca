#pragma once

#include "client/battle/BattleFormationPlacementManager.h"
#include "screens/battle/map/BattleBrush.h"

/// The flat marker under what is being placed, with an arrow at each side that moves it by a cell. A wall has a second
/// one behind each, which stretches it.
class BattleUnderlayQuad {
public:
    using Direction = LeftRightUpDownEnum;

    /// What it lies under: the upper left cell, cells along an edge, and how far a wall reaches from there.
    void place(QPoint cell, int size, const BattleFormationPlacementManager::WallRect& reach, bool hasDoubleArrows);
    void draw(BattleBrush& brush, QColor colour) const;

    struct Arrow {
        Direction direction = Direction::none;
        bool isDouble = false;
    };
    /// The arrow under a pixel; none = Direction::none.
    Arrow arrowAt(const engine::MapCamera& camera, QPointF pixel) const;

private:
    QVector3D placeOf(Arrow arrow) const;

    static constexpr double arrowOffset = 1.25, extArrowOffset = 1.5;  // cells beyond the quad, and beyond the arrow
    QVector3D m_middle;
    int m_size = 1;
    BattleFormationPlacementManager::WallRect m_reach;
    bool m_hasDoubleArrows = false;
};
