import QtQuick
import Rome

Fader {
    id: screen
    anchors.fill: parent
    signal takesLong
    onVisibleChanged: if (!visible) picture.source = ""  // frees the picture, since the panel remains open but hidden

    Rectangle {
        anchors.fill: parent
        gradient: Blend { from: "#4a1f38"; to: "#1c0c15" }
        MouseArea { anchors.fill: parent; hoverEnabled: true; onWheel: {} }  // keeps the pointer from the map
    }
    Image {
        id: picture
        objectName: "imgBackground"
        cache: false
        anchors.fill: parent
        fillMode: Image.PreserveAspectCrop
        asynchronous: true
    }
    Timer {
        running: screen.visible
        interval: 8000
        repeat: true
        onTriggered: screen.takesLong()
    }
    Spinner {
        anchors { centerIn: parent; verticalCenterOffset: -56 }
        size: 190
    }
    Plate {  // a background for the text on any picture
        id: ground
        anchors {
            horizontalCenter: parent.horizontalCenter
            top: parent.verticalCenter
            topMargin: 64
        }
        width: words.width + 100
        height: words.height + 36
        face: Style.dusk
        radius: 4
        rim: 4
        Column {
            id: words
            anchors.centerIn: parent
            spacing: 4
            Carved {
                objectName: "txtLoading"
                anchors.horizontalCenter: parent.horizontalCenter
                color: Style.gold
                capitals: true
                font { pixelSize: Style.large; letterSpacing: 4 }
            }
            Centred {
                objectName: "txtStatus"
                anchors.horizontalCenter: parent.horizontalCenter
                visible: markup
                width: Math.min(implicitWidth, screen.width - 180)
                color: Style.ivory
            }
        }
    }
    Button {
        objectName: "btnBack"
        anchors {
            horizontalCenter: parent.horizontalCenter
            top: ground.bottom
            topMargin: 40
        }
    }
}
