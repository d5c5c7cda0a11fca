#pragma once

#include "engine/map/MapCanvas.h"

/// Draws the hall without its senators: meadow, marble, tiers of seats, columns. Called once for a canvas; nothing here
/// changes later. `chambers` are the names of the circle, the upper and the lower chamber.
void layHall(engine::MapCanvas& canvas, const QImage& marble, const QStringList& chambers);

/// The foot of the back wall, where the ruling god's niche and the banners of the other houses are, in steps north of
/// the emperor.
constexpr double kBackWall = 7.6;
constexpr double kBetweenColumns = 4.15;           // from one of the wall's columns to the next, in steps
constexpr QColor kLetterColour(0x8c, 0x6b, 0x3c);  // of names carved into the floor
/// The middles of two round ornaments in the floor.
inline constexpr QPointF kMedallions[] = {{-20.4, -0.2}, {20.4, -0.2}};

/// Draws a rectangle. The y axis points up, so `bottom` in the names of QRectF stands for the upper edge.
void box(engine::MapLayer& layer, QRectF area, QColor leftColour, QColor rightColour);
inline void box(engine::MapLayer& layer, QRectF area, QColor colour) { box(layer, area, colour, colour); }
/// Draws a picture, or a part of it. The y axis points up in `area`, but down in `part`, where lengths are from 0 to 1.
void layPicture(engine::MapLayer& layer, QRectF area, quint32 texture = 0, QRectF part = {0, 0, 1, 1});

/// Shapes on the hall's round floor. Angles begin in the south and go east, in radians; lengths are in steps.
namespace Round {

/// Draws a band between two radii, whose colour changes from the inner to the outer edge.
void band(engine::MapLayer& layer, double innerRadius, double outerRadius, double firstAngle, double lastAngle,
          QColor inner, QColor outer, QPointF middle = {});
/// Draws a line along an arc.
void arc(engine::MapLayer& layer, double radius, double firstAngle, double lastAngle, double width, QColor colour);
/// Draws a disc whose colour changes from top to bottom.
void disc(engine::MapLayer& layer, QPointF middle, double radius, QColor above, QColor below);

}
