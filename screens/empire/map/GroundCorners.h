#pragma once

#include "engine/map/MapLayer.h"
#include "screens/empire/map/GroundShapes.h"

#include <cmath>

constexpr double kBeyond = 2500;  // map units that water and wild land continue beyond the drawn world

/// Returns a corner for a texture that covers the whole world.
inline engine::Corner worldCorner(QPointF at, quint32 tint = 0xffffffff)
{
    return {.x = float(at.x()),
            .y = float(at.y()),
            .u = float(at.x() / GroundShapes::kWidth),
            .v = float(1 - at.y() / GroundShapes::kHeight),
            .tint = tint};
}

/// Returns a corner for a texture that repeats every `cloth` map units.
inline engine::Corner clothCorner(QPointF at, double cloth)
{
    return {.x = float(at.x()), .y = float(at.y()), .u = float(at.x() / cloth), .v = float(-at.y() / cloth)};
}

/// Draws a line whose width depends on the layer's scale.
inline void stroke(engine::MapLayer& layer, QPointF a, QPointF b, double width, quint32 tint)
{
    const QPointF direction = b - a;
    const QPointF side =
        QPointF(-direction.y(), direction.x()) * (width / 2 / std::max(1e-6, std::hypot(direction.x(), direction.y())));
    const auto end = [&](QPointF p, float v) {
        return engine::Corner{float(p.x()),
                              float(p.y()),
                              0,
                              float(side.x()) * v,
                              float(side.y()) * v,
                              0,
                              v,
                              tint,
                              quint32(engine::Shape::Line)};
    };
    layer.quad(end(a, 1), end(b, 1), end(a, -1), end(b, -1));
}
