import QtQuick
import Rome

// The background of a bay: an awning, a wall, and a shelf for the wares.
Item {
    id: wall

    property real shelf: 460  // y of the shelf
    readonly property real shelfHeight: 26
    readonly property real frontCenter: (shelf + shelfHeight + height) / 2  // y of the middle between shelf and foot
    default property alias wares: room.data

    Rectangle {
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: "#c9a878" }
            GradientStop { position: 0.22; color: "#f0dfbd" }
            GradientStop { position: 0.66; color: "#f6ead0" }
            GradientStop { position: 1; color: "#dcc49a" }
        }
        border { width: Style.hair; color: Style.bronze }
    }
    Rectangle {  // the shelf, and its shadow on the wall
        y: wall.shelf
        width: parent.width
        height: wall.shelfHeight
        gradient: Gradient {
            GradientStop { position: 0; color: "#c99560" }
            GradientStop { position: 0.14; color: "#a26d3f" }
            GradientStop { position: 1; color: "#6f4524" }
        }
        Rectangle {
            y: parent.height
            width: parent.width
            height: 26
            gradient: Blend { from: "#60402010"; to: "#00402010" }
        }
    }
    Item { id: room; anchors.fill: parent }
    Image {
        width: parent.width
        height: 64
        source: "image://icon/Ornaments/awning"
        sourceSize: Qt.size(120, 64)
        fillMode: Image.TileHorizontally
    }
}
