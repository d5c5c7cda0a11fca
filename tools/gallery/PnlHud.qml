import QtQuick
import Rome

Fader {
    anchors.fill: parent

    Row {
        objectName: "topInfoBar"
        property Component entry: Counter {}
        anchors { right: parent.right; rightMargin: 32; top: parent.top; topMargin: 22 }
        spacing: 10
    }
    Ring { objectName: "ring" }
}
