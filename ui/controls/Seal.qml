import QtQuick
import Rome

// A player's seal without rank. `design`: from a record, or "Eagle #72204f #f0cf86 3": sign, its background, its
// colour, ring; see ui/ShieldManager.h. Without a design it is the default seal.
Image {
    property string design
    property real size: 64

    source: "image://seal/" + encodeURIComponent(design)
    width: size
    height: size
    sourceSize: Qt.size(Style.grain * size, Style.grain * size)
    mipmap: true
}
