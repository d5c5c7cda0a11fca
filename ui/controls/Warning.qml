import QtQuick
import Rome

// A red sign with an exclamation mark.
Disc {
    id: sign
    face: Style.clay
    Strong {
        anchors { centerIn: parent; verticalCenterOffset: -2 }
        markup: "!"
        color: Style.ivory
        font.pixelSize: 0.65 * sign.size
    }
}
