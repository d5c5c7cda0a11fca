/*
 * Draws a plate that faces the camera: a rank circle with up to two arcs, a health bar to its
 * right and an icon above. UpdateHealth() only records the health and enables the bar, advance()
 * then opens it over half a second, and draw() reads the result. Until the bar is enabled it has
 * no width, so an unhurt soldier shows just the circle.
 */
#include "screens/battle/map/HealthBar.h"

#include "model/rules/BattleBuildings.h"

#include <cmath>

using engine::Shape;
using engine::tint;

namespace {

// Of the bar, in cells
constexpr double kWidth = 0.74;
constexpr double kThickness = 0.11;
constexpr double kEdge = 0.026;

/// Draws an arc around a point, facing the camera, clockwise from the top. `part` is its length, 0 to 1.
void arc(engine::MapLayer& layer, QVector3D position, QPointF middle, double radius, double thickness, double part,
         quint32 colour)
{
    constexpr int kSteps = 20;
    const auto corner = [&](double turn, double distance) {
        const double angle = turn * 2 * M_PI;
        return engine::Corner{.x = position.x(),
                              .y = position.y(),
                              .z = position.z(),
                              .right = float(middle.x() + std::sin(angle) * distance),
                              .up = float(middle.y() + std::cos(angle) * distance),
                              .tint = colour};
    };
    // The last piece is cut short. A part of 0.33 gives seven pieces of 0.05, of which the last
    // ends at 0.33 instead of 0.35. A part of 0 or less draws nothing.
    for (int i = 0; i < kSteps * std::clamp(part, 0.0, 1.0); ++i) {
        const double from = double(i) / kSteps;
        const double to = std::min(part, double(i + 1) / kSteps);
        layer.quad(corner(from, radius + thickness), corner(to, radius + thickness), corner(from, radius),
                   corner(to, radius));
    }
}

}

void HealthBar::UpdateHealth(double health01)
{
    // Healing or an unchanged value doesn't open the bar, and nothing here closes it again.
    if (health01 < m_health) m_isEnabled = true;
    m_health = health01;
}

void HealthBar::draw(BattleBrush& brush, QVector3D position, double height, double size) const
{
    const bool isNear = brush.zoom >= readableFrom;
    const double diameter = isNear && rank > 0 ? 0.3 * size : 0;
    const double growth = 1 + 0.3 * std::sin(m_open * M_PI) * (1 - m_open);  // overshoots a little at the end
    const double width = kWidth * size * std::min(1.1, m_open * growth);
    const double thickness = kThickness * size;
    const double edge = kEdge * size;
    // Centres circle and bar together: at size 1 and fully open, 0.3 + 0.74 puts the left end at
    // -0.52.
    double left = -(width + diameter) / 2;
    if (diameter > 0) {
        const QPointF middle(left + diameter / 2, height + thickness / 2);
        brush.sign(brush.sprites.picture("Rank/" + std::to_string(std::min(rank, kHighestBattleLevel))), position,
                   middle, diameter);
        // At size 1 this arc covers 0.138 to 0.193 cells from the circle's middle and the next one
        // starts at 0.198, so the two don't overlap.
        if (ammunition >= 0)
            arc(brush.bars, position, middle, diameter * 0.46, 0.055 * size, ammunition, tint("#ffd660"));
        if (invisibility >= 0)
            arc(brush.bars, position, middle, diameter * 0.46 + 0.06 * size, 0.05 * size, invisibility,
                tint("#96dcff"));
        left += diameter;
    }
    if (width > 0) {
        QColor colour = isAttacker ? "#46d628" : "#9734ff";
        if (m_health < 0.1) colour = colour.darker(200);
        // The dark frame goes first and has the full width, while the fill covers only the
        // remaining share of it.
        brush.bars.addFacingCamera(position, QRectF(left - edge, height - edge, width + 2 * edge, thickness + 2 * edge),
                                   Shape::Line, tint("#1e1210", 0.85));
        brush.bars.addFacingCamera(position, QRectF(left, height, width * m_health, thickness), Shape::Line,
                                   tint(colour));
    }
    if (!icon || !isNear) return;
    const double iconSize = 0.3 * size;
    const double iconMiddle = height + thickness + iconSize * 0.8;
    if (isGoodNews)
        brush.bars.addFacingCamera(position, QRectF(-iconSize / 2, iconMiddle - iconSize / 2, iconSize, iconSize),
                                   Shape::Disc, tint("#00a000"));
    brush.sign(brush.sprites.picture(icon), position, {0, iconMiddle}, iconSize * 0.9);
}
