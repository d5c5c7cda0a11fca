#pragma once

#include <QPointF>

#include <span>

constexpr double kWindow = 1080, kLine = 26;  // pixels: a window's height, and what a name takes of it
constexpr double kTilt = .85;                 // how much shorter ways to the north look
constexpr double kBeneathArmies = 10.5;       // map units from a place, whoever stands before it

constexpr double kBesideArmy = 6.5;  // the same, where one stands on the other side

/// Where a name stands beside its place: so far north and east on the map, and its middle so many pixels lower in the
/// picture.
struct NameSpot {
    double north = 0, down = 0, east = 0;
    bool operator==(const NameSpot&) const = default;
};

/// The first one where nobody who stands at a place covers it, from near or from as far as both are seen; otherwise the
/// first. `half` is that of its width in pixels, `farthest` the height of the picture in map units.
NameSpot findFreeSpot(std::span<const NameSpot> spots, QPointF place, double half, std::span<const QPointF> armies,
                      double farthest);
