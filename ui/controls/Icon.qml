import QtQuick
import Rome

// A picture from assets/icons by "SHEET/NAME" or NAME, sharp at any scale of the canvas.
Image {
    property string sprite
    property color tint: "#000"
    property real size: 40

    source: sprite ? "image://icon/" + sprite + "@" + tint : ""
    width: size; height: size
    sourceSize: Qt.size(Style.grain * size, Style.grain * size)
    mipmap: true
    visible: sprite
}
