import QtQuick
import Rome

// A player's seal without rank. `design` comes from a record, or describes the seal: "Eagle #72204f #f0cf86 3" is a
// sign, the colour behind it, the sign's own colour and a border; see ui/ShieldManager.h. If `design` is empty, the
// default seal is shown.
Image {
    property string design
    property real size: 64

    source: "image://seal/" + encodeURIComponent(design)
    width: size
    height: size
    sourceSize: Qt.size(Style.grain * size, Style.grain * size)
    mipmap: true
}
