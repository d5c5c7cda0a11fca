import QtQuick
import Rome

Fader {
    anchors.fill: parent
    Spinner {
        objectName: "emblem"
        property bool centred
        x: centred ? (parent.width - width) / 2 : parent.width - width - 10
        y: centred ? (parent.height - height) / 2 : parent.height - height - 180  // above the button that changes the map
        opacity: 0
    }
}
