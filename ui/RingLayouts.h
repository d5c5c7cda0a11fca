#pragma once

#include <QPointF>

#include <vector>

namespace ui {

// Positions of buttons around a middle, in units of the canvas: x to the right, y down.

/// A circle or an ellipse. Angles are in degrees, counterclockwise from the right.
struct CustomRadialLayout {
    double fDistance = 170;
    // The buttons share the angle between these two; only the difference matters.
    double MinAngle = 0;
    double MaxAngle = 360;
    double StartAngle = 90;  // of the first button
    // The distance is divided by these: 2 makes the ring half as wide or high.
    double xSquishFactor = 1;
    double ySquishFactor = 1;

    std::vector<QPointF> places(int count) const;
};

/// A circle, clockwise from the top; up to three buttons stay above the middle.
struct ButtonCircle {
    double radius;

    std::vector<QPointF> places(int count) const;
};

/// A cross on the left and a tick on the right. At the screen's edge both are on the side that has room.
struct ButtonPair {
    double radius;
    int side = 0;  // -1 = both left, 1 = both right

    std::vector<QPointF> places(int) const;
};

/// Bent rows along an axis. Unused part of the agreed interface.
struct CustomCurvedLayout {
    // The bend, in x and y. Multiplied by a button's distance from `centerpoint`, it is added to the step from the
    // previous button, so that the row becomes a curve.
    QPointF CurveOffsetVec3;
    QPointF itemAxis{1, 0};  // direction of a row
    double itemSize = 96;
    double extraSpacingBetweenChildren = 12;
    double centerpoint = 0.5;    // place in the row that isn't bent: 0 is the row's start, 1 its end
    bool lockOuterItems = true;  // the first button of a row isn't moved by the bend
    int maxNumItemsOnRow = 1000;
    double rowHeight = 110;

    std::vector<QPointF> places(int count) const;
};

}
