import QtQuick
import Rome

// Mail and chat: one frame, one view at a time. The buttons at its left change the view.
PanelFrame {
    id: panel

    readonly property real most: Math.min(920, height - 84)

    ground: place.parchment ? "parchment" : "marble"
    w: 1320; h: Math.min(most, Math.max(690, place.need))
    aside: Qt.point(0, (h - most) / 2)  // the head stays where it is

    Item {
        id: place
        objectName: "SubPnlPlacementRect"
        property real need
        property bool parchment
        anchors { fill: parent; leftMargin: 40 }
    }
}
