import QtQuick

// The ground below the shoulders of a portrait on a round plate, as on coins.
Item {
    property real rim  // of the plate
    property alias color: disc.color

    anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: rim }
    clip: true
    Rectangle {  // as round as the plate; only its lower part is visible
        id: disc
        y: parent.height - height
        width: parent.width
        height: width
        radius: width / 2
    }
}
