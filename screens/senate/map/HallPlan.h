#pragma once

#include "model/politics/SenateStructure.h"

#include <QPointF>
#include <QRectF>

/// Where things stand in the hall. The emperor sits in the middle of the half-round, and each row is an arc before him,
/// so that a seat's neighbours on the floor are those that its holder can reach. A unit is a step of the floor, about
/// as wide as a seat; north is up.
namespace HallPlan {

constexpr double kWidth = 61.6, kHeight = 43, kNorth = 12.4;  // what the camera shows at most

/// Two rows share a step and alternate. In the lower chamber they ask for the same power.
double radiusOfRow(int row);
/// Of a step, from its middle to its end; an angle.
double halfOfStep(int row);
double widthOfSeat(int row);

/// `turn`: of the circle, in degrees.
QPointF placeOf(const SenateNode& seat, double turn);

/// Whom one reaches on the floor: the circle has to be turned until a seat of its outer ring faces the chambers.
bool isWithinReach(const SenateNode& from, const SenateNode& to, double turn);

}
