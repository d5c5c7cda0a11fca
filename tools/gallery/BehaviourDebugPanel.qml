import QtQuick
import Rome

// The latest lines of the log. "Hide" moves the panel down until only its buttons are visible.
Fader {
    id: panel

    property bool isHidden
    anchors.fill: parent

    Item {
        width: 1200
        height: 200
        anchors.horizontalCenter: parent.horizontalCenter
        y: panel.height - (panel.isHidden ? buttons.height : height)
        Behavior on y { NumberAnimation { duration: 1000; easing.type: Easing.OutQuad } }

        Row {
            id: buttons
            spacing: 10
            Button {
                objectName: "btnHide"
                height: 60
                text: panel.isHidden ? "Show" : "Hide"
                face: Style.dusk
                onClicked: panel.isHidden = !panel.isHidden
            }
            Button { objectName: "btnClear"; height: 60; text: "Clear"; face: Style.dusk }
        }
        Rectangle {
            anchors { fill: parent; topMargin: buttons.height + 6 }
            color: Style.paper
            border { width: Style.hair; color: Style.bronze }
        }
        Column {
            x: 16
            y: buttons.height + 16
            width: parent.width - 32
            Label { objectName: "txtDebugMessageOne"; width: parent.width; elide: Text.ElideRight }
            Label { objectName: "txtDebugMessageTwo"; width: parent.width; elide: Text.ElideRight }
            Label {
                objectName: "txtDebugMessageThree"
                width: parent.width
                elide: Text.ElideRight
            }
        }
    }
}
