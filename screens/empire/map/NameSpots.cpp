#include "screens/empire/map/NameSpots.h"

#include "screens/empire/map/EmpireMapView.h"
#include "screens/empire/map/EmpireZoom.h"

#include <algorithm>
#include <array>

namespace {

// The area of an army around its feet, in map units
constexpr double kArmyHalfWidth = 2.9;
constexpr double kArmyAbove = 3.6;  // to above its head
constexpr double kArmyBelow = 4.4;  // to below its number

/// Returns whether an army and a name overlap. `unit` is the number of pixels to a map unit.
bool isCovered(const PlacedName& name, QPointF army, double unit)
{
    const QPointF fromArmy = (name.position() - army) * unit;
    const double middle = fromArmy.y() * kTilt - name.spot.down;
    return std::abs(fromArmy.x()) < name.halfWidth + kArmyHalfWidth * unit &&
           middle - kNameHeight / 2 < kArmyAbove * unit && middle + kNameHeight / 2 > -kArmyBelow * unit;
}

/// Returns whether two names overlap in any view that shows both.
bool overlap(const PlacedName& a, const PlacedName& b, double windowHeight)
{
    const QPointF apart = a.position() - b.position();
    // Pixels to a map unit, in the farthest of these views and in the nearest one where the names aren't side by side
    const double farthest = windowHeight / kNameSteps[std::min(a.step, b.step)];
    const double nearest =
        std::min(windowHeight / EmpireMapView::kNearest, (a.halfWidth + b.halfWidth) / std::abs(apart.x()));
    if (nearest <= farthest) return false;
    const auto above = [&](double unit) { return apart.y() * kTilt * unit - a.spot.down + b.spot.down; };
    const auto [lowest, highest] = std::minmax({above(farthest), above(nearest)});
    return lowest < kNameHeight && highest > -kNameHeight;
}

bool isFree(const PlacedName& name, std::span<const QPointF> armies, std::span<const PlacedName> others,
            double windowHeight)
{
    constexpr double kNearest = EmpireMapView::kNearest;
    const double farthest = std::min(kNameSteps[name.step], heightAt(eZoomDistances::movingObjectsAppear));
    // Heights of the view that stand for all between them
    const std::array heights{kNearest, (kNearest + farthest) / 2, farthest};
    const auto hidesArmy = [&](QPointF army) {
        return std::ranges::any_of(heights,
                                   [&](double height) { return isCovered(name, army, windowHeight / height); });
    };
    return std::ranges::none_of(armies, hidesArmy) &&
           std::ranges::none_of(others, [&](const PlacedName& other) { return overlap(name, other, windowHeight); });
}

}

void findFreeSpot(PlacedName& name, std::span<const NameSpot> spots, std::span<const QPointF> armies,
                  std::span<const PlacedName> others, double windowHeight)
{
    for (;; --name.step)
        for (const NameSpot& spot : spots) {
            name.spot = spot;
            if (name.step == 0 || isFree(name, armies, others, windowHeight)) return;
        }
}
