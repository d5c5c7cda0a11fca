import QtQuick
import Rome

// A picture that can be tapped, without a plate around it.
Tappable {
    property alias sprite: picture.sprite
    property alias tint: picture.tint
    property alias size: picture.size
    property alias iconAngle: picture.rotation
    implicitWidth: Style.touch
    implicitHeight: Style.touch
    contentItem: Item { Icon { id: picture; anchors.centerIn: parent; tint: Style.inkSoft; size: 34 } }
}
