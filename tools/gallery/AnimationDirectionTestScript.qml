import QtQuick
import Rome

// A marching soldier from each side. A button turns the soldier.
PanelFrame {
    id: panel

    property var sheets: []
    property url source
    property var sides: []
    property int side
    property int step
    readonly property var frames: sides[side] ?? []
    signal sheetChosen(int index)

    w: 860
    h: 620
    title: "Directions"

    Choice { width: 360; options: panel.sheets; onChosen: panel.sheetChosen(selectedIndex) }
    Timer {
        interval: 110
        repeat: true
        running: panel.frames.length
        onTriggered: panel.step = (panel.step + 1) % panel.frames.length
    }
    Item {
        id: soldier
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 160
        }
        width: 1
        height: 1
        scale: 2
        Item {
            // x, y, width and height in the sheet, then the point between the feet
            readonly property var frame: panel.frames[panel.step % panel.frames.length] ?? [0, 0, 0, 0, 0, 0]
            x: -frame[4]
            y: -frame[5]
            width: frame[2]
            height: frame[3]
            clip: true
            Image { source: panel.source; x: -parent.frame[0]; y: -parent.frame[1] }
        }
    }
    Repeater {
        model: ["E", "NE", "N", "NW", "W", "SW", "S", "SE"]
        Button {
            required property int index
            required property string modelData
            readonly property real angle: -index * Math.PI / 4
            x: soldier.x + 260 * Math.cos(angle) - width / 2
            y: soldier.y - 100 + 170 * Math.sin(angle)
            width: 84
            text: modelData
            face: panel.side === index ? Style.tyrian : Style.stone
            onClicked: panel.side = index
        }
    }
}
