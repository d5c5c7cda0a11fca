#include "screens/empire/map/NameSpots.h"

#include "base/Find.h"
#include "screens/empire/map/EmpireMapView.h"

#include <algorithm>
#include <array>

// The area of an army around its feet, in map units
constexpr double kArmyHalfWidth = 2.9;
constexpr double kArmyAbove = 3.6;  // to above its head
constexpr double kArmyBelow = 4.4;  // to below its number

/// Returns whether an army and a name overlap. The name's middle is `down` pixels below a point of the map; `fromArmy`
/// leads from the army to this point. `height` is the view's height in map units.
static bool isCovered(QPointF fromArmy, double down, double halfWidth, double height)
{
    const double unit = kWindowHeight / height;  // pixels to a map unit
    const double middle = fromArmy.y() * kTilt * unit - down;
    return std::abs(fromArmy.x()) * unit < halfWidth + kArmyHalfWidth * unit &&
           middle - kNameHeight / 2 < kArmyAbove * unit && middle + kNameHeight / 2 > -kArmyBelow * unit;
}

NameSpot findFreeSpot(std::span<const NameSpot> spots, QPointF position, double halfWidth,
                      std::span<const QPointF> armies, double farthest)
{
    constexpr double kNearest = EmpireMapView::kNearest;
    // heights of the view that stand for all between them
    const std::array heights{kNearest, (kNearest + farthest) / 2, farthest};
    const auto* freeSpot = findWhere(spots, [&](const NameSpot& spot) {
        return std::ranges::none_of(armies, [&](QPointF army) {
            return std::ranges::any_of(heights, [&](double height) {
                return isCovered(position + QPointF(spot.east, spot.north) - army, spot.down, halfWidth, height);
            });
        });
    });
    return freeSpot ? *freeSpot : spots.front();
}
