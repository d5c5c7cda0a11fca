import QtQuick
import Rome

// Marks the item with the keyboard focus, visible on marble and on grass.
Loader {
    id: ring

    property bool shown
    property real gap: 5
    property real radius: 7 + gap

    anchors { fill: parent; margins: -gap }
    active: shown
    sourceComponent: Rectangle {
        color: "transparent"
        radius: ring.radius
        border { width: 5; color: Style.bronzeDark }
        Rectangle {
            anchors { fill: parent; margins: 1 }
            radius: ring.radius - 1
            color: "transparent"
            border { width: 3; color: Style.gold }
        }
    }
}
