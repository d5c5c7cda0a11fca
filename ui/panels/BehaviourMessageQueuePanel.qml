import QtQuick
import Rome

PanelFrame {
    w: 900
    // 104 for the frame's margins, 50 for the counter, and 20 to spare
    h: Math.min(940, Math.max(90, message.implicitHeight) + 174)
    ground: "parchment"

    Scroll {
        id: scroll
        anchors { fill: parent; bottomMargin: 50 }
        Label {
            id: message
            objectName: "txtMessage"
            width: parent.width
            height: Math.max(implicitHeight, scroll.height)  // centred in the available height
            verticalAlignment: Text.AlignVCenter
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
