#pragma once

#include "engine/map/MapCanvas.h"

/// The hall without its people: meadow, marble, steps, columns. Everything is written once.
void layHall(engine::MapCanvas& canvas, const QImage& marble, const QStringList& chambers);

/// Where the ruling god's niche and the other houses' cloths are, along the back wall.
constexpr double kBackWall = 7.6, kBetweenColumns = 4.15;

/// Shapes on the hall's round floor. Angles begin in the south and go east; lengths are steps.
namespace Round {

/// From one radius to another, in a colour that changes on the way.
void band(engine::MapLayer& layer, double from, double to, double begin, double end, QColor inner, QColor outer);
/// A line of that width along an arc.
void arc(engine::MapLayer& layer, double radius, double begin, double end, double width, QColor colour);
/// A disc that is brighter above than below.
void disc(engine::MapLayer& layer, QPointF at, double radius, QColor above, QColor below);

}
