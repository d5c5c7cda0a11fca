import QtQuick
import Rome

// A picture of assets/icons by "SHEET/NAME" or NAME, sharp at any scale. "building/TYPE/RANK" is a building of the city
// map, "places/city_5" a place of the empire map.
Image {
    property string sprite
    property color tint: "#000"  // replaces the black in a drawing
    property color light: "#fff"  // colour of the light on the picture
    property real size: 40
    property bool soft  // a large, blurred picture, such as rays: few pixels are enough
    // Small icons have `Style.grain` pixels to a unit, twice as many as the screen, to stay sharp while they grow and
    // move. Large ones have only as many as the screen, `Style.sharpness`, to save memory.
    readonly property bool isFine: !soft && Style.grain * size <= 256

    readonly property string tintAndLight: "@" + tint + (Qt.colorEqual(light, "#fff") ? "" : "*" + light)
    source: !sprite ? ""
        : sprite.startsWith("building/") ? "image://" + sprite
        : "image://icon/" + sprite + tintAndLight
    width: size
    height: size
    readonly property real pixels: soft ? 512
        : isFine ? Style.grain * size
        : Math.max(256, Style.sharpness * size)
    sourceSize: Qt.size(pixels, pixels)
    fillMode: Image.PreserveAspectFit
    mipmap: isFine
    visible: sprite
}
