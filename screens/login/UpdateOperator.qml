import QtQuick
import Rome

// Shown while the client looks for a newer version. The login screen follows, with the same background.
Fader {
    id: scene

    property bool hasFailed

    anchors.fill: parent

    CityAtDusk {}
    GameName { x: 76; y: 52 }  // at the same place as on the login screen
    Column {
        visible: !scene.hasFailed
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 72
        }
        spacing: 26
        Spinner { anchors.horizontalCenter: parent.horizontalCenter; size: 132 }
        Label {
            objectName: "txtCheckingForUpdates"
            color: Style.ivory
            font.pixelSize: Style.heading
            style: Text.Raised
        }
    }
    Item {
        visible: scene.hasFailed
        // In a low window the message lies lower, to keep clear of the game's name.
        anchors { centerIn: parent; verticalCenterOffset: Style.isLow ? 60 : 0 }
        width: 820
        height: trouble.height + 150
        Frame { anchors.fill: parent }
        Warning {
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
            size: 116
        }
        Column {
            id: trouble
            x: 64
            y: 92
            width: parent.width - 128
            spacing: 32
            Centred { objectName: "txtTrouble"; lineHeight: 1.1; font.pixelSize: Style.title }
            Button {
                objectName: "btnPlay"
                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.max(300, implicitWidth)
            }
        }
    }
}
