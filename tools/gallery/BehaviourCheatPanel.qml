import QtQuick
import Rome

// Commands at the right edge. The handle hides and shows them.
Fader {
    id: panel

    property bool isHidden
    anchors.fill: parent

    Item {
        width: list.width + 32
        height: list.height + 40
        anchors.verticalCenter: parent.verticalCenter
        x: panel.width - (panel.isHidden ? 0 : width + 110)  // next to the map's own buttons
        Behavior on x { NumberAnimation { duration: Style.quick } }

        Button {
            objectName: "btnHandle"
            anchors { right: parent.left; verticalCenter: parent.verticalCenter }
            text: panel.isHidden ? "<" : ">"
            face: Style.dusk
            onClicked: panel.isHidden = !panel.isHidden
        }
        Rectangle {
            anchors.fill: parent
            color: Style.paper
            border { width: Style.hair; color: Style.bronze }
        }
        Column {
            id: list
            objectName: "commands"
            x: 16
            y: 20
            spacing: 6
            property Component entry: Row {
                id: command
                property bool hasAmount
                spacing: 10
                Button { objectName: "btnCheat"; width: 190; height: 60; face: Style.stone }
                LimitStepper {
                    visible: command.hasAmount
                    showsLimit: false
                    from: 100
                    value: 100
                    step: 100
                }
            }
        }
    }
}
