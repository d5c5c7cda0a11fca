#pragma once

#include <QPointF>

#include <vector>

namespace ui {

/// Places around a middle, in units of the canvas: x to the right, y down.

/// On a circle or an ellipse. Angles in degrees, counter-clockwise from the right.
struct CustomRadialLayout {
    double fDistance = 170;
    double MinAngle = 0, MaxAngle = 360;  // what all buttons share
    double StartAngle = 90;
    double xSquishFactor = 1, ySquishFactor = 1;

    std::vector<QPointF> places(int count) const;
};

/// In rows along an axis, each bent.
struct CustomCurvedLayout {
    QPointF CurveOffsetVec3{};  // added in proportion to the distance from the row's centre point
    QPointF itemAxis{1, 0};     // the way a row runs
    double itemSize = 96;
    double extraSpacingBetweenChildren = 12;
    double centerpoint = 0.5;    // where in the row there is no bend, 0 to 1
    bool lockOuterItems = true;  // the row's first stays on its line
    int maxNumItemsOnRow = 1000;
    double rowHeight = 110;

    std::vector<QPointF> places(int count) const;
};

}
