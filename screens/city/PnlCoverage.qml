import QtQuick
import Rome

// The legend of the two colours and the button back. The map can still be moved.
Fader {
    id: panel
    property string nearText
    property color nearColour: "#8fe08f"
    property string farText
    anchors.fill: parent

    TapHandler { acceptedButtons: Qt.RightButton; onTapped: back.clicked() }
    Item {
        objectName: "mainPanel"
        anchors.fill: parent
        MapPlate {
            objectName: "Content"
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 110 }
            width: row.width + 48
            height: 96
            Row {
                id: row
                anchors.centerIn: parent
                spacing: 26
                Legend { colour: panel.nearColour; markup: panel.nearText }
                Legend { colour: "#ff5a4d"; markup: panel.farText }
                Button { id: back; objectName: "btnExit"; sprite: "IcnBack" }
            }
        }
    }
    component Legend: Row {
        property color colour
        property alias markup: label.markup
        visible: markup
        height: Style.touch
        spacing: Style.gap
        Rectangle {
            width: 30
            height: 30
            radius: 15
            color: parent.colour
            border { width: 2; color: Style.ivory }
            anchors.verticalCenter: parent.verticalCenter
        }
        Strong { id: label; height: parent.height; color: Style.ivory; font.pixelSize: Style.body }
    }
}
