#pragma once

#include <QPointF>

#include <cmath>
#include <vector>

// Where the buttons of a ring are, relative to its middle, in units of the canvas.

/// Places buttons around the middle, clockwise from the top; up to three stay above it.
struct ButtonCircle {
    double radius;

    std::vector<QPointF> places(int count) const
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
};

/// Places the cross on the left and the tick on the right. At the screen's edge both are on the side that has room.
struct ButtonPair {
    double radius;
    int side = 0;  // -1 = both left, 1 = both right

    std::vector<QPointF> places(int) const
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
};
