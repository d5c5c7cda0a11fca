import QtQuick
import Rome

// The panel for mail and chat, with one view at a time. The buttons at its left change the view.
PanelFrame {
    id: panel

    readonly property real most: Math.min(920, height - 84)

    ground: place.parchment ? "parchment" : "marble"
    w: 1320; h: Math.min(most, Math.max(690, place.need))
    offset: Qt.point(0, (h - most) / 2)  // keeps the upper edge in place when the height changes

    Item {
        id: place
        objectName: "SubPnlPlacementRect"
        property real need
        property bool parchment
        anchors { fill: parent; leftMargin: 40 }
    }
}
