import QtQuick
import Rome

// The researches of one category, with tabs for the other categories.
Item {
    CountedTabs { id: tabs; objectName: "pnlTabs"; width: points.x - x - 12 }
    ResearchPoints { id: points; anchors { right: parent.right; rightMargin: 14 } height: 58 }
    Sheet {
        anchors { fill: parent; topMargin: tabs.height }
        Tiles {
            id: list
            objectName: "MaskSubPanel"
            anchors { fill: parent; leftMargin: 8; topMargin: 1; bottomMargin: 1 }
            topMargin: 14
            tileWidth: 450
            tileHeight: 172
            gap: Style.gap
            emptySprite: "IcnResearch"
            delegate: Item {
                required property var modelData
                required property int index
                function pulse() { research.pulse() }
                width: list.cellWidth
                height: list.cellHeight
                ResearchLineItem {
                    id: research
                    objectName: "research" + parent.modelData.id
                    // Room for items that grow under the pointer, since the list clips them
                    x: 8
                    width: parent.width - list.gap
                    offer: parent.modelData
                    onClicked: list.tap(parent.index)
                }
            }
        }
    }
}
