#include "screens/senate/map/HallPlan.h"

#include <cmath>

using SenateStructure::countSeats;

namespace HallPlan {
namespace {

constexpr double kEmptyEnd = 0.3;  // length of a tier beyond its last seat

}

double radiusOfRow(int row)
{
    constexpr double kRings[] = {0, 2.25, 3.65, 4.85, 6};  // from the emperor's seat outwards
    if (row <= kOuterRing) return kRings[row];
    if (row < kGate) return 8 + kUpperDepth * ((row - kFirstUpper) / kRowsPerTier);
    if (row == kGate) return 15.5;
    return 16.9 + kLowerDepth * ((row - kFirstLower) / kRowsPerTier);
}

double halfAngleOfTier(int row)
{
    constexpr double kFirstUpperTier = 1.56;  // radians, nearly a quarter of a circle
    constexpr double kDecrease = 0.05;        // from one tier of the upper chamber to the next
    if (row < kGate) return kFirstUpperTier - kDecrease * ((row - kFirstUpper) / kRowsPerTier);
    // Steps from one seat of a row to the next; between them stands a seat of the tier's other row
    constexpr double kBetweenSeats = 2.84;
    return (countSeats(row) * kBetweenSeats + 2 * kEmptyEnd) / 2 / radiusOfRow(row);
}

double widthOfSeat(int row)
{
    constexpr double kWidths[] = {2.5, 1.6, 1.3, 1.1, 1};
    if (row <= kOuterRing) return kWidths[row];
    return row < kGate ? 1.06 : 0.98;
}

QPointF pointAt(double radius, double angle) { return {radius * std::sin(angle), -radius * std::cos(angle)}; }

QPointF placeOf(const SenateNode& seat, double turn)
{
    const double radius = radiusOfRow(seat.y);
    if (seat.isInCircle()) {
        const double angle = ((seat.x + 0.5) / countSeats(seat.y) * 360 + turn) * M_PI / 180;
        return {radius * std::sin(angle), radius * std::cos(angle)};
    }
    constexpr double kMiddleColumn = 11.5;
    double column = seat.x - kMiddleColumn;
    constexpr double kBetweenGateSeats = 1.6;
    double angleBetweenColumns = kBetweenGateSeats / radius;
    if (seat.y != kGate) {
        // Each row is shifted sideways against the one before it: by half a column within a tier, and by a quarter
        // from one tier to the next. So each seat is close to those one row up.
        constexpr double kShifts[] = {-0.375, 0.125, 0.375, -0.125};  // of four rows, after which they repeat
        const int firstRow = seat.y < kGate ? kFirstUpper : kFirstLower;
        column += kShifts[size_t(seat.y - firstRow) % std::size(kShifts)];
        angleBetweenColumns = 2 * (halfAngleOfTier(seat.y) - kEmptyEnd / radius) / countSeats(seat.y);
    }
    return pointAt(radius, column * angleBetweenColumns);
}

bool isWithinReach(const SenateNode& from, const SenateNode& to, double turn)
{
    if (!SenateStructure::canMoveToNode(from.nodeID, to.nodeID)) return false;
    if (from.isInCircle() == to.isInCircle()) return true;
    const SenateNode& seatInCircle = from.isInCircle() ? from : to;
    return placeOf(seatInCircle, turn).y() < 0;  // south of the emperor, where the chambers are
}

}
