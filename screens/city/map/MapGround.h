#pragma once

#include "engine/map/MapLayer.h"
#include "model/layer/IPoint.h"

#include <functional>

/// Grass over the whole map and far beyond it. Clouds of light and colour hide that its texture repeats.
void layMeadow(engine::MapLayer& layer);

/// Haze over the land beyond the map: what lies there is of no concern.
void layHaze(engine::MapLayer& layer);

/// A circle of tiles, seen aslant: what an army or a building reaches.
void layCircle(engine::MapLayer& layer, QPointF middle, double radius, QColor colour);

/// A player's own ground, with its border: where he may build.
void layOwnGround(engine::MapLayer& layer, const std::function<bool(IPoint)>& isOwn);
