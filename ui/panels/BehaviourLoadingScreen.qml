import QtQuick
import Rome

Fader {
    id: screen
    anchors.fill: parent

    Rectangle {
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: "#4a1f38" }
            GradientStop { position: 1; color: "#1c0c15" }
        }
        MouseArea { anchors.fill: parent; hoverEnabled: true; onWheel: {} }
    }
    Image {
        objectName: "imgBackground"
        anchors.fill: parent
        fillMode: Image.PreserveAspectCrop
        asynchronous: true
    }
    Image {  // so that the words can be read on any picture
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: 20 }
        width: 1300; height: 860
        source: "image://stone/halo"
    }
    Spinner { anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: -70 } running: screen.visible; size: 190 }
    Column {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.verticalCenter; topMargin: 60 }
        spacing: 14
        Strong {
            objectName: "txtLoading"
            anchors.horizontalCenter: parent.horizontalCenter
            color: Style.gold
            font { family: Style.carved; pixelSize: 46; capitalization: Font.AllUppercase; letterSpacing: 4; weight: Font.Normal }
            style: Text.Outline; styleColor: "#90200a10"
        }
        Label {
            objectName: "txtStatus"
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(implicitWidth, screen.width - 80)
            color: Style.ivory
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
            style: Text.Outline; styleColor: "#90200a10"
        }
    }
}
