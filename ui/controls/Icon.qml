import QtQuick
import Rome

// A picture from assets/icons by "SHEET/NAME" or NAME, sharp at any scale of the canvas. "building/TYPE/RANK" is a building
// as it stands in the city, "places/city_5" a place of the empire map.
Image {
    property string sprite
    property color tint: "#000"
    property color light: "#fff"  // that falls on all of it
    property real size: 40

    source: !sprite ? "" : sprite.startsWith("building/") ? "image://" + sprite : "image://icon/" + sprite + "@" + tint + (Qt.colorEqual(light, "#fff") ? "" : "*" + light)
    width: size; height: size
    sourceSize: Qt.size(Style.grain * size, Style.grain * size)
    fillMode: Image.PreserveAspectFit
    mipmap: true
    visible: sprite
}
