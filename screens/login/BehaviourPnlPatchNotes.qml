import QtQuick
import Rome

// The list of changes in this version.
PanelFrame {
    w: 900
    h: Math.min(860, text.implicitHeight + 300)

    Label {
        objectName: "txtMessage"
        anchors.horizontalCenter: parent.horizontalCenter
        color: Style.inkSoft
    }
    Scroll {
        anchors { fill: parent; topMargin: 56; bottomMargin: 100 }
        Paragraph { id: text; objectName: "txtMessageText"; lineHeight: 1.1 }
    }
    Button {
        objectName: "btnUnderstood"
        width: 320
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    }
}
