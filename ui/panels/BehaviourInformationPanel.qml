import QtQuick
import Rome

PanelFrame {
    id: panel

    property real footHeight  // room below the message

    w: 900
    // 104 for the frame's margins, and 20 to spare
    h: Math.min(940, Math.max(90, message.implicitHeight) + 124 + footHeight)
    ground: "parchment"

    Scroll {
        id: scroll
        anchors { fill: parent; bottomMargin: panel.footHeight }
        Centred {
            id: message
            objectName: "txtMessage"
            height: Math.max(implicitHeight, scroll.height)  // centred in the available height
            font.pixelSize: Style.title
        }
    }
}
