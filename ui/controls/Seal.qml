import QtQuick
import Rome

// A player's seal, the bare disc. `design`: as records carry it, or "Eagle #72204f #f0cf86 3": sign, field, ink, ring; see
// ui/ShieldManager.h. Without one it is the seal of who has drawn none.
Image {
    property string design
    property real size: 64

    source: "image://seal/" + encodeURIComponent(design)
    width: size; height: size
    sourceSize: Qt.size(Style.grain * size, Style.grain * size)
    mipmap: true
}
