import QtQuick
import Rome

// A picture from assets/icons by "SHEET/NAME" or NAME, sharp at any scale of the canvas. "building/TYPE/RANK" is a building
// as it stands in the city, "place/NAME" what stands on the map of the empire.
Image {
    property string sprite
    property color tint: "#000"
    property color light: "#fff"  // that falls on all of it
    property real size: 40

    source: !sprite ? "" : /^(building|place)\//.test(sprite) ? "image://" + sprite : "image://icon/" + sprite + "@" + tint + (Qt.colorEqual(light, "#fff") ? "" : "*" + light)
    width: size; height: size
    sourceSize: Qt.size(Style.grain * size, Style.grain * size)
    fillMode: Image.PreserveAspectFit
    mipmap: true
    visible: sprite
}
