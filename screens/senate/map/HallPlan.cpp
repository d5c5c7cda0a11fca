#include "screens/senate/map/HallPlan.h"

#include <array>
#include <cmath>

namespace HallPlan {

namespace {

constexpr int kOuterRing = 4;
constexpr int kFirstUpper = 5;
constexpr int kGate = 17;
constexpr int kFirstLower = 18;
constexpr double kRings[] = {0, 2.25, 3.65, 4.85, 6};

int seatsIn(int row)
{
    static const auto kCounts = [] {
        std::array<int, SenateStructure::SENATE_MAX_HEIGHT> counts{};
        for (const SenateNode& seat : SenateStructure::getAllUseableNodes()) ++counts[size_t(seat.y)];
        return counts;
    }();
    return kCounts[size_t(row)];
}

}

double radiusOfRow(int row)
{
    if (row <= kOuterRing) return kRings[row];
    if (row < kGate) return 8 + 1.18 * ((row - kFirstUpper) / 2);
    return row == kGate ? 15.5 : 16.9 + 1.07 * ((row - kFirstLower) / 2);
}

double halfOfStep(int row)
{
    return row < kGate ? 1.56 - .05 * ((row - kFirstUpper) / 2) : (seatsIn(row) * 2.84 + .6) / 2 / radiusOfRow(row);
}

double widthOfSeat(int row)
{
    constexpr double kWidths[] = {2.5, 1.6, 1.3, 1.1, 1};
    return row <= kOuterRing ? kWidths[row] : row < kGate ? 1.06 : .98;
}

QPointF placeOf(const SenateNode& seat, double turn)
{
    const double radius = radiusOfRow(seat.y);
    if (seat.isInCircle()) {
        const double angle = ((seat.x + .5) / seatsIn(seat.y) * 360 + turn) * M_PI / 180;
        return {radius * std::sin(angle), radius * std::cos(angle)};
    }
    // Each step is shifted by half a seat, so that the seat one row up is right in front.
    const int first = seat.y < kGate ? kFirstUpper : kFirstLower;
    const int step = (seat.y - first) / 2;
    const double aside = seat.y == kGate ? 0 : (step % 2 ? -1 : 1) * ((seat.y - first) % 2 ? .125 : -.375);
    const double apart = seat.y == kGate ? 1.6 / radius : 2 * (halfOfStep(seat.y) - .3 / radius) / seatsIn(seat.y);
    const double angle = (seat.x - 11.5 + aside) * apart;
    return {radius * std::sin(angle), -radius * std::cos(angle)};
}

bool isWithinReach(const SenateNode& from, const SenateNode& to, double turn)
{
    if (!SenateStructure::canMoveToNode(from.nodeID, to.nodeID)) return false;
    if (from.isInCircle() == to.isInCircle()) return true;
    return placeOf(from.isInCircle() ? from : to, turn).y() < 0;
}

}
