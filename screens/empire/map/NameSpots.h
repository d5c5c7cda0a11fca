#pragma once

#include <QPointF>

#include <span>

// pixels: the reference height of a window, and the height of a name
constexpr double kWindowHeight = 1080;
constexpr double kNameHeight = 26;
constexpr double kTilt = 0.85;           // the tilted camera multiplies distances to the north by this
constexpr double kBeneathArmies = 10.5;  // map units to the south, clear of all armies at the place
constexpr double kBesideArmy = 6.5;      // map units to the east or west, with an army on the other side

/// A name's position relative to its place: an offset on the map, and from there down on the screen.
struct NameSpot {
    double north = 0;  // map units
    double down = 0;   // pixels
    double east = 0;   // map units
    bool operator==(const NameSpot&) const = default;
};

/// Returns the first spot that no army covers at any zoom where both are visible; if there is none, spots.front().
/// `halfWidth` is half the name's width in pixels, `farthest` the greatest height of the view in map units.
NameSpot findFreeSpot(std::span<const NameSpot> spots, QPointF position, double halfWidth,
                      std::span<const QPointF> armies, double farthest);
