#pragma once

#include "engine/map/MapLayer.h"
#include "model/layer/IPoint.h"

#include <functional>

/// Draws grass over the map and far beyond. Its light and colour vary, so that the repeated texture doesn't show.
void layMeadow(engine::MapLayer& layer);

/// Draws haze over the land beyond the map, which can't be used.
void layHaze(engine::MapLayer& layer);

/// Returns half the width that a circle on the ground has on the map, `radius` in tiles. It is half as high as wide.
float halfWidthOfCircle(double radius);
/// Draws a circle on the ground, `radius` in tiles: the reach of an army or building.
void layCircle(engine::MapLayer& layer, QPointF middle, double radius, QColor colour);

/// Draws the ground on which a player can build, with its border.
void layOwnGround(engine::MapLayer& layer, const std::function<bool(IPoint)>& isOwn);
