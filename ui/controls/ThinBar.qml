import QtQuick
import Rome

// A thin bar without a border, for tiles and displays. Elsewhere bars are Progress.
Rectangle {
    id: bar

    property real fill  // as in Progress
    property color face: Style.laurel

    implicitHeight: 5
    radius: height / 2
    color: Style.groove
    Rectangle {
        width: parent.width * Math.max(0, Math.min(1, bar.fill))
        height: parent.height
        radius: parent.radius
        color: bar.face
    }
}
