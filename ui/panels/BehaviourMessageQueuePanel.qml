import QtQuick
import Rome

PanelFrame {
    w: 900; h: Math.min(940, message.implicitHeight + 220)
    ground: "parchment"

    Scroll {
        anchors { fill: parent; bottomMargin: 50 }
        Label {
            id: message
            objectName: "txtMessage"
            width: parent.width
            topPadding: 16
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: Style.title
        }
    }
    Label {
        objectName: "txtCounter"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        color: Style.inkSoft
    }
}
