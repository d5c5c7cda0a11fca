import QtQuick
import Rome

// The panel for mail and chat, with one view at a time. The buttons at its left change the view.
PanelFrame {
    readonly property real fullHeight: Math.min(920, maxHeight)

    ground: viewArea.hasParchment ? "parchment" : "marble"
    w: 1320
    h: Math.min(fullHeight, Math.max(690, viewArea.neededHeight))
    offset: Qt.point(0, (h - fullHeight) / 2)  // keeps the upper edge in place when the height changes

    Item {
        id: viewArea
        objectName: "SubPnlPlacementRect"
        // Set by the view that lies here: see CommsPage
        property real neededHeight
        property bool hasParchment
        anchors { fill: parent; leftMargin: 40 }
    }
}
