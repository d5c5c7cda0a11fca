import QtQuick
import Rome

// A player's seal without rank. `design` is what designOf() returns for a record, or a description:
// "Eagle #72204f #f0cf86 3" is an emblem, the colour behind it, its own colour and the number of a surround; see
// ui/ShieldManager.h. If `design` is empty, the default seal is shown.
Image {
    property string design
    property real size: 64

    source: "image://seal/" + encodeURIComponent(design)
    width: size
    height: size
    sourceSize: Qt.size(Style.grain * size, Style.grain * size)
    mipmap: true
}
