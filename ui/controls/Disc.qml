import QtQuick
import Rome

// A round sign. A Medal looks alike and can be tapped.
Plate {
    id: disc

    property alias sprite: picture.sprite
    property alias tint: picture.tint
    property real size: 60

    width: size
    height: size
    radius: size / 2
    rim: Math.max(3, Math.round(size / 19))
    Icon { id: picture; anchors.centerIn: parent; tint: Style.ivory; size: Math.round(0.6 * disc.size) }
}
