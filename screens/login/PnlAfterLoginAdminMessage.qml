import QtQuick
import Rome

// A message from the game's operators to all players.
PanelFrame {
    w: 900
    h: Math.min(860, message.implicitHeight + 250)

    Scroll {
        anchors { fill: parent; bottomMargin: 100 }
        Paragraph { id: message; objectName: "txtMessage"; lineHeight: 1.1 }
    }
    Button {
        objectName: "btnGotIt"
        width: 320
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
    }
}
