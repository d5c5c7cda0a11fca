#pragma once

#include "model/politics/SenateStructure.h"

#include <QPointF>
#include <QRectF>

/// Positions in the hall. The emperor sits in the middle of the half-round, and each row is an arc around that seat, so
/// that a seat's neighbours on the floor are those that its holder can reach. The unit of length is a step, about as
/// wide as a seat; north is up.
namespace HallPlan {

// The area that the camera shows from farthest away
constexpr double kWidth = 61.6;
constexpr double kHeight = 43;
constexpr double kNorth = 12.4;  // y of its upper edge

// Rows, from the emperor to the wall: the circle's rings, the upper chamber, the gate, the lower chamber. The gate is
// the lower chamber's first row, which has only two seats.
constexpr int kFirstUpper = SenateStructure::kFirstRowOfUpperChamber;
constexpr int kOuterRing = kFirstUpper - 1;
constexpr int kGate = SenateStructure::kFirstRowOfLowerChamber;
constexpr int kFirstLower = kGate + 1;
// The chambers rise in tiers. The seats of a tier's two rows alternate on the same arc.
constexpr int kRowsPerTier = 2;
// Depth of a tier
constexpr double kUpperDepth = 1.18;
constexpr double kLowerDepth = 1.07;

/// Returns a row's distance from the emperor, which is the same for both rows of a tier.
double radiusOfRow(int row);
/// Returns the angle from the middle of a row's tier to its end, in radians.
double halfAngleOfTier(int row);
double widthOfSeat(int row);

/// Returns the point at this distance from the emperor. The angle is measured from the south, in radians.
QPointF pointAt(double radius, double angle);
/// Returns the middle of a seat. `turn` is the circle's rotation in degrees.
QPointF placeOf(const SenateNode& seat, double turn);

/// Returns whether a senator can move between these seats. Between chambers and circle this also requires that the seat
/// of the circle's outer ring faces the chambers.
bool isWithinReach(const SenateNode& from, const SenateNode& to, double turn);

}
