import QtQuick
import Rome

// A list of goods with one figure each, in columns from top to bottom. Goods without a figure are faint.
Tiles {
    id: list

    property int numLines: 1  // in each column
    readonly property real minLineHeight: 38
    // In a low window the list scrolls, and the goods are ordered from left to right.
    readonly property bool scrolls: height / numLines < minLineHeight

    columns: width < 800 ? 2 : 4
    flow: scrolls ? GridView.FlowLeftToRight : GridView.FlowTopToBottom
    cellWidth: Math.floor((scrolls ? rowWidth : width) / columns)
    cellHeight: scrolls ? 52 : Math.floor(height / numLines)
    onCountChanged: updateLines()
    onColumnsChanged: updateLines()
    function updateLines() { numLines = Math.max(1, Math.ceil(count / columns)) }
    delegate: Item {
        id: line
        required property int index
        required property var modelData
        readonly property int row: list.scrolls ? Math.floor(index / list.columns) : index % list.numLines
        readonly property bool isEmpty: !modelData.figure
        width: list.cellWidth
        height: list.cellHeight
        Rectangle {
            anchors { fill: parent; leftMargin: 5; rightMargin: 5 }
            color: line.row % 2 ? Style.stripe : "transparent"
        }
        Icon {
            x: 10
            anchors.verticalCenter: parent.verticalCenter
            sprite: line.modelData.sprite
            size: Math.min(42, line.height - 8)
            opacity: line.isEmpty ? Style.pale : 1
        }
        Label {
            x: 56
            width: figure.x - x - 4
            height: parent.height
            elide: Text.ElideRight
            fontSizeMode: Text.HorizontalFit
            markup: line.modelData.name
            color: line.isEmpty ? Style.inkDisabled : Style.ink
        }
        Strong {
            id: figure
            anchors { right: parent.right; rightMargin: 10 }
            height: parent.height
            markup: line.modelData.figure || "–"
            color: line.isEmpty ? Style.inkDisabled : Style.tyrian
            font.pixelSize: Style.body
        }
    }
}
