import QtQuick
import Rome

// A picture from assets/icons by "SHEET/NAME" or NAME, sharp at any scale of the canvas. "building/TYPE/RANK" is a building
// as it stands in the city, "places/city_5" a place of the empire map.
Image {
    property string sprite
    property color tint: "#000"
    property color light: "#fff"  // that falls on all of it
    property real size: 40
    property bool soft            // light, which fades out: few pixels do, though it is larger than anything else
    // Small ones have twice the pixels that they cover, so that they stay sharp while they grow and move. That would make
    // large ones take megabytes and show nobody more.
    readonly property bool fine: !soft && Style.grain * size <= 256

    source: !sprite ? "" : sprite.startsWith("building/") ? "image://" + sprite : "image://icon/" + sprite + "@" + tint + (Qt.colorEqual(light, "#fff") ? "" : "*" + light)
    width: size; height: size
    readonly property real pixels: soft ? 512 : fine ? Style.grain * size : Math.max(256, Style.sharpness * size)
    sourceSize: Qt.size(pixels, pixels)
    fillMode: Image.PreserveAspectFit
    mipmap: fine
    visible: sprite
}
