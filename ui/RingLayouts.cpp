#include "ui/RingLayouts.h"

#include "engine/map/MapCamera.h"

#include <algorithm>
#include <cmath>

namespace ui {

std::vector<QPointF> CustomRadialLayout::places(int count) const
{
    std::vector<QPointF> places;
    constexpr double kLeastFactor = 0.1;
    const double ySquish = ySquishFactor > 0 ? ySquishFactor : kLeastFactor;
    for (int i = 0; i < count; ++i) {
        const double angle = (StartAngle + i * (MaxAngle - MinAngle) / count) * M_PI / 180;
        double xSquish = xSquishFactor > 0 ? xSquishFactor : kLeastFactor;
        if (count == 4 && (i == 1 || i == 2)) xSquish *= 1.4;  // of four buttons, the second and third move inwards
        places.emplace_back(fDistance * std::cos(angle) / xSquish, -fDistance * std::sin(angle) / ySquish);
    }
    return places;
}

std::vector<QPointF> ButtonCircle::places(int count) const
{
    std::vector<QPointF> places;
    double step = 360.0 / count;  // degrees between two buttons
    if (count == 2) step = 58;
    if (count == 3) step = 50;
    const double first = count < 4 ? -step * (count - 1) / 2 : 0;
    for (int i = 0; i < count; ++i) {
        const double angle = (first + i * step) * M_PI / 180;
        places.emplace_back(radius * std::sin(angle), -radius * std::cos(angle));
    }
    return places;
}

std::vector<QPointF> ButtonPair::places(int) const
{
    constexpr double kBetweenButtons = 108;
    double cross = -radius;
    double tick = radius;
    if (side < 0) {
        cross = -radius - kBetweenButtons;
        tick = -radius;
    }
    if (side > 0) {
        cross = radius;
        tick = radius + kBetweenButtons;
    }
    return {{cross, 0}, {tick, 0}};
}

std::vector<QPointF> CustomCurvedLayout::places(int count) const
{
    std::vector<QPointF> places;
    if (count < 1 || maxNumItemsOnRow < 1) return places;
    const double length = engine::lengthOf(itemAxis);
    const QPointF axis = length > 0.00001 ? itemAxis / length : QPointF();
    const double step = itemSize + extraSpacingBetweenChildren;
    const QPointF bend = CurveOffsetVec3;

    for (int row = 0; int(places.size()) < count; ++row) {
        const int numInRow = std::min(maxNumItemsOnRow, count - int(places.size()));
        double y = row * rowHeight;
        // Place the row beyond all rows before, on the hollow side of their curve.
        if (row && bend.y() != 0) {
            const auto [top, bottom] =
                std::ranges::minmax_element(places, [](QPointF a, QPointF b) { return a.y() < b.y(); });
            y = bend.y() > 0 ? bottom->y() + rowHeight : top->y() - rowHeight;
        }
        QPointF position(-(numInRow - 1) * step / 2, y);
        for (int i = 0; i < numInRow; ++i) {
            const double shareOfRow = double(i) / numInRow;
            if (i) position += axis * step;
            if (!lockOuterItems || i) position += (shareOfRow - centerpoint) * bend;
            places.push_back(position);
        }
    }
    return places;
}

}
