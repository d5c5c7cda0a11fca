import QtQuick
import Rome

PanelFrame {
    w: 900; h: Math.min(940, message.implicitHeight + 170)
    ground: "parchment"

    Scroll {
        anchors.fill: parent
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
}
