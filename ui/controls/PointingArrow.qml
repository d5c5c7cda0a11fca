import QtQuick

// An arrow that points at (0, 0), and moves towards this point and away from it.
Item {
    id: arrow

    property real angle  // direction in degrees: 0 right, 90 down, 180 left, 270 up
    property real size: 96

    rotation: angle
    Icon {
        id: picture
        readonly property real nearX: -width - 12
        readonly property real farX: -width - 34
        x: nearX
        y: -height / 2
        sprite: "PointingArrow"
        size: arrow.size
        SequentialAnimation on x {
            running: arrow.visible
            loops: Animation.Infinite
            NumberAnimation {
                from: picture.nearX
                to: picture.farX
                duration: 500
                easing.type: Easing.OutQuad
            }
            NumberAnimation { to: picture.nearX; duration: 500; easing.type: Easing.InQuad }
        }
    }
}
