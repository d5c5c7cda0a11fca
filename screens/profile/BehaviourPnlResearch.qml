import QtQuick
import Rome

// What the scholars work on, and what they could turn to next.
PanelFrame {
    w: 1000; h: Math.min(860, height - 84)

    Strong { objectName: "txtCurrentResearch"; width: parent.width - 260; height: 56; fontSizeMode: Text.HorizontalFit }
    TimeLeft { objectName: "timeLeft"; anchors { right: parent.right; rightMargin: 20 } height: 56 }
    Rows {
        objectName: "researches"
        anchors { fill: parent; topMargin: 72 }
        delegate: ThingRow {
            required property var modelData
            width: ListView.view.room
            sprite: modelData.sprite; text: modelData.name; note: modelData.level; figure: modelData.time; reason: modelData.reason
        }
    }
}
