/*
 * Draws the square under an item that is being placed and the arrows around it, and finds the
 * arrow that a pixel hits. Drawing and hit testing both go through arrows() and positionOf(), so
 * what is seen and what can be tapped stay in step. Both rest on the middle, size and wall reach
 * stored by place(), which has to run again whenever the item moves or its wall grows.
 */
#include "screens/battle/map/BattleUnderlayQuad.h"

#include "base/Find.h"
#include "engine/map/MapCamera.h"
#include "ui/Colours.h"

#include <algorithm>

using engine::Shape;
using engine::tint;

namespace {

QVector3D towards(Direction direction)
{
    const battle::Cell step = stepOf(direction);
    return QVector3D(float(step.x), float(step.y), 0);
}

/// Draws an arrowhead of two strokes that meet at `tip`.
void chevron(engine::MapLayer& layer, QVector3D tip, QVector3D vector, double width, quint32 colour)
{
    // The direction turned by a quarter. For a step of (1, 0) it is (0, 1), so the strokes start
    // 0.55 cells behind the tip and 0.6 cells to either side.
    const QVector3D across(-vector.y(), vector.x(), 0);
    for (const float side : {-1.0f, 1.0f}) layer.line(tip - 0.55f * vector + 0.6f * side * across, tip, width, colour);
}

}

void BattleUnderlayQuad::place(battle::Cell cell, int size, const BattleFormationPlacementManager::WallRect& reach,
                               bool hasDoubleArrows)
{
    m_middle = QVector3D(float(cell.x), float(cell.y), 0) + QVector3D(float(size), float(size), 0) / 2;
    m_size = size;
    m_reach = reach;
    m_hasDoubleArrows = hasDoubleArrows;
}

std::vector<BattleUnderlayQuad::Arrow> BattleUnderlayQuad::arrows() const
{
    std::vector<Arrow> all;
    for (const Direction direction : allBetween(Direction::left, Direction::down)) {
        all.push_back({direction});
        if (m_hasDoubleArrows) all.push_back({direction, /*isDouble=*/true});
    }
    return all;
}

QVector3D BattleUnderlayQuad::positionOf(Arrow arrow) const
{
    // For a size of 2 the first arrow is 0.5 + 1.25 = 1.75 cells from the middle. With a reach of
    // 3 the second one is at 1.75 + 3 + 1.5 = 6.25, beyond the wall's end.
    double distance = (m_size - 1) / 2.0 + arrowOffset;
    int wallLength = m_reach.bottom;
    if (arrow.direction == Direction::left) wallLength = m_reach.left;
    else if (arrow.direction == Direction::right) wallLength = m_reach.right;
    else if (arrow.direction == Direction::up) wallLength = m_reach.top;
    if (arrow.isDouble) distance += wallLength + extArrowOffset;
    return m_middle + towards(arrow.direction) * float(distance);
}

void BattleUnderlayQuad::draw(BattleBrush& brush, QColor colour) const
{
    const float halfSize = float(m_size) / 2;
    brush.marks.addOnGround(m_middle, halfSize, Shape::Fill, tint(colour, 0.55));
    brush.effects.outline(QRectF(m_middle.x() - halfSize, m_middle.y() - halfSize, m_size, m_size), brush.lineWidth(),
                          tint(Qt::white, 0.9));
    for (const Arrow arrow : arrows()) {
        const QVector3D vector = towards(arrow.direction);
        const QVector3D tip = positionOf(arrow) + 0.3f * vector;
        // The wide dark stroke comes first, so that the narrower bright one lies on top of it and
        // keeps a rim.
        for (const bool isRim : {true, false}) {
            const double width = isRim ? 0.34 : 0.2;
            quint32 paint = arrow.isDouble ? tint("#78eb5a") : tint(Qt::white);
            if (isRim) paint = tint(ui::kDusk, 0.8);
            chevron(brush.effects, tip, vector, width, paint);
            if (arrow.isDouble) chevron(brush.effects, tip + 0.5f * vector, vector, width, paint);
        }
    }
}

BattleUnderlayQuad::Arrow BattleUnderlayQuad::arrowAt(const engine::MapCamera& camera, QPointF pixel) const
{
    const auto distanceTo = [&](QVector3D position) { return engine::lengthOf(camera.toScreen(position) - pixel); };
    // In pixels: 32 at a zoom of 40, but 26 at a zoom of 20, where 0.8 cells would be only 16.
    const double reach = std::max(26.0, 0.8 * camera.pose().zoom);  // large enough for a finger
    // A pixel that is nearer to the item's middle than to any arrow belongs to the item.
    const double limit = std::min(reach, distanceTo(m_middle));
    const std::vector<Arrow> all = arrows();
    const Arrow* nearest = findNearest(all, limit, [&](Arrow arrow) { return distanceTo(positionOf(arrow)); });
    return nearest ? *nearest : Arrow();
}
