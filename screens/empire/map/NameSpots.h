#pragma once

#include <QPointF>

#include <span>

constexpr double kNameHeight = 26;       // pixels
constexpr double kTilt = 0.85;           // the tilted camera multiplies distances to the north by this
constexpr double kBeneathArmies = 10.5;  // map units to the south, clear of all armies at the place
constexpr double kBesideArmy = 6.5;      // map units to the east or west, with an army on the other side

/// Heights of the view in map units, below which names appear: the limit for each kind of place, and steps between
/// them.
inline constexpr double kNameSteps[] = {80, 100, 125, 155, 180, 240, 330, 450, 620, 900};

/// A name's position relative to its place: an offset on the map, and from there down on the screen.
struct NameSpot {
    double north = 0;  // map units
    double down = 0;   // pixels
    double east = 0;   // map units
    bool operator==(const NameSpot&) const = default;
};

/// A name that the map shows beside its place.
struct PlacedName {
    QPointF place;         // the place's position on the map
    double halfWidth = 0;  // pixels
    size_t step = 0;       // index of kNameSteps: how far the view can zoom out before the name disappears
    NameSpot spot;
    QPointF position() const { return place + QPointF(spot.east, spot.north); }
};

/// Moves a name to the first spot that neither an army nor another name covers at any zoom where both are visible. If
/// there is none, the name only appears in a closer view, which has more room. `windowHeight` is in pixels.
void findFreeSpot(PlacedName& name, std::span<const NameSpot> spots, std::span<const QPointF> armies,
                  std::span<const PlacedName> others, double windowHeight);
