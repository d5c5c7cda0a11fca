import QtQuick
import Rome

// The ring of actions around what the player has selected in the city.
Fader {
    anchors.fill: parent

    Ring {
        id: ring
        objectName: "ring"
        property real radius  // of the circle that joins the buttons

        Rectangle {
            z: -1
            x: -ring.radius
            y: x
            width: 2 * ring.radius
            height: width
            radius: ring.radius
            visible: ring.radius > 0
            color: "transparent"
            border { width: 4; color: Style.gold }
            opacity: 0.8
        }
    }
}
