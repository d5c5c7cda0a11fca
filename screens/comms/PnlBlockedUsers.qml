import QtQuick
import Rome

// Blocked players, whose letters and chat lines are hidden.
CommsPage {
    readonly property int numRows: Math.ceil(names.count / 3)  // three names in a row
    neededHeight: 284 + 84 * numRows

    Strong { id: heading; objectName: "txtBlockedHeader"; color: Style.tyrian }
    Sheet {
        anchors {
            left: parent.left
            right: parent.right
            top: heading.bottom
            topMargin: 12
            bottom: btnUnblock.top
            bottomMargin: 20
        }
        Tiles {
            id: names
            objectName: "SearchList"
            anchors { fill: parent; margins: 20 }
            tileWidth: 370
            tileHeight: Style.touch
            gap: Style.gap
            delegate: ThingRow {
                required property int index
                required property var modelData
                width: names.cellWidth - names.gap
                height: names.tileHeight
                sprite: "IcnBlock"
                tint: Style.clay
                text: modelData.text
                chosen: names.selectedIndex === index
            }
        }
    }
    Button {
        id: btnUnblock
        objectName: "btnUnblock"
        anchors { right: parent.right; bottom: parent.bottom }
    }
}
