import QtQuick

// An arrow that points at (0, 0), and moves towards this point and away from it.
Item {
    id: arrow

    property real angle  // direction in degrees: 0 right, 90 down, 180 left, 270 up
    property real size: 96

    rotation: angle
    Icon {
        x: -width - 12
        y: -height / 2
        sprite: "PointingArrow"
        size: arrow.size
        transform: Translate {
            Pulse on x { running: arrow.visible; rest: 0; peak: -22 }
        }
    }
}
