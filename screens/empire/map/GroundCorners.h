#pragma once

#include "engine/map/MapLayer.h"
#include "screens/empire/map/GroundShapes.h"

constexpr double kOuterMargin = 2500;  // map units by which water and wild land continue beyond the map

/// Returns a corner for a texture that covers the whole world.
inline engine::Corner worldCorner(QPointF point, quint32 tint = engine::kUntinted)
{
    return {.x = float(point.x()),
            .y = float(point.y()),
            .u = float(point.x() / GroundShapes::kWidth),
            .v = float(1 - point.y() / GroundShapes::kHeight),
            .tint = tint};
}

/// Returns a corner for a texture that repeats every `size` map units.
inline engine::Corner repeatingCorner(QPointF point, double size)
{
    return {.x = float(point.x()), .y = float(point.y()), .u = float(point.x() / size), .v = float(-point.y() / size)};
}

/// Draws a line whose width depends on the layer's scale.
inline void stroke(engine::MapLayer& layer, QPointF a, QPointF b, double width, quint32 tint)
{
    const QPointF toLeft = unitToLeft(b - a) * (width / 2);
    const auto cornerAt = [&](QPointF point, float side) {  // 1 = left of the line, -1 = right
        return engine::Corner{.x = float(point.x()),
                              .y = float(point.y()),
                              .right = float(toLeft.x()) * side,
                              .up = float(toLeft.y()) * side,
                              .v = side,  // on shapes, positions count from -1 to 1
                              .tint = tint,
                              .kind = quint32(engine::Shape::Line)};
    };
    layer.quad(cornerAt(a, 1), cornerAt(b, 1), cornerAt(a, -1), cornerAt(b, -1));
}
