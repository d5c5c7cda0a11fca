import QtQuick
import Rome

Fader {
    id: cover
    anchors.fill: parent

    Rectangle {
        anchors.fill: parent
        color: "black"
        MouseArea { anchors.fill: parent; hoverEnabled: true; onWheel: {} }
    }
    Icon {
        objectName: "imgLogo"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: spinner.top; bottomMargin: 50 }
        sprite: "IcnGlory"
        tint: Style.gold
        size: 160
    }
    Spinner { id: spinner; objectName: "imgSpinner"; anchors.centerIn: parent; size: 120 }
    Centred {
        objectName: "txtMessage"
        anchors { horizontalCenter: parent.horizontalCenter; top: spinner.bottom; topMargin: 50 }
        width: Math.min(implicitWidth, cover.width - 80)
        color: Style.ivory
        font.pixelSize: Style.title
    }
}
