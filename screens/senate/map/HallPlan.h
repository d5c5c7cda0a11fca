#pragma once

#include "model/politics/SenateStructure.h"

#include <QPointF>
#include <QRectF>

/// Positions in the hall. The emperor sits in the middle of the half-round, and each row is an arc before him, so that
/// a seat's neighbours on the floor are those that its holder can reach. The unit is a step of the floor, about as wide
/// as a seat; north is up.
namespace HallPlan {

// the area that the camera shows from farthest away
constexpr double kWidth = 61.6;
constexpr double kHeight = 43;
constexpr double kNorth = 12.4;  // y of its upper edge

// Rows, from the emperor to the wall: the circle's rings, the upper chamber, the gate, the lower chamber. The gate is
// the lower chamber's first row, which has only two seats.
constexpr int kFirstUpper = SenateStructure::kFirstRowOfUpperChamber;
constexpr int kOuterRing = kFirstUpper - 1;
constexpr int kGate = SenateStructure::kFirstRowOfLowerChamber;
constexpr int kFirstLower = kGate + 1;
constexpr int kRowsPerStep = 2;  // in the chambers; their seats alternate on the same arc
// depth of a step
constexpr double kUpperDepth = 1.18;
constexpr double kLowerDepth = 1.07;

/// Returns a row's distance from the emperor, which is the same for both rows of a step.
double radiusOfRow(int row);
/// Returns the angle from the middle of a row's step to its end, in radians.
double halfAngleOfStep(int row);
double widthOfSeat(int row);

/// Returns the middle of a seat. `turn` is the circle's rotation in degrees.
QPointF placeOf(const SenateNode& seat, double turn);

/// Tells whether a senator can move between these seats. Between chambers and circle this also requires that the seat
/// of the circle's outer ring faces the chambers.
bool isWithinReach(const SenateNode& from, const SenateNode& to, double turn);

}
