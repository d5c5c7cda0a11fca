#pragma once

#include "engine/map/MapLayer.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/IPoint.h"

#include <QColor>

#include <functional>

// A service's reach; the legend in PnlCoverage.qml has similar colours
inline const QColor kGreenTint("#a5ffa5");          // buildings within it
inline const QColor kRedTint("#ff4040");            // buildings just out of it
inline const QColor kInRange(145, 180, 150, 128);   // ground within it
inline const QColor kOutOfRange(255, 64, 64, 128);  // ground just out of it
// An army's way and surroundings
inline const QColor kGood("#46d73c");  // possible ways, and ground that friends hold
inline const QColor kBad("#eb3228");   // impossible ways, and ground that enemies hold

/// Draws grass over the map and far beyond. Its light and colour vary, so that the repeated texture doesn't show.
void layMeadow(engine::MapLayer& layer);

/// Draws haze over the land beyond the map, which can't be used.
void layHaze(engine::MapLayer& layer);

/// Draws a circle on the ground, `radius` in tiles.
void addCircle(engine::MapLayer& layer, QPointF middle, double radius, engine::Shape shape, quint32 tint);
/// Draws the reach of an army or building.
void layCircle(engine::MapLayer& layer, QPointF middle, double radius, QColor colour);
/// Draws the circle that an army or building closes to its enemies, if it has one.
void layCircle(engine::MapLayer& layer, const BlockingCircle& circle, QColor colour);

/// Draws the ground on which a player can build, with its border.
void layOwnGround(engine::MapLayer& layer, const std::function<bool(IPoint)>& isOwn);
