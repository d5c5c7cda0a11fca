import QtQuick
import Rome

// A tactical power, or a group of them that unfolds.
Medal {
    id: power

    property string badge   // the level of its research
    property bool chosen

    size: 92
    held: !chosen && Style.isHeld(power)  // what is in his hand stays bright
    face: chosen ? Style.laurel : Style.tyrian
    z: chosen
    property real grown: chosen ? 1.2 : 1
    Behavior on grown { NumberAnimation { duration: 250; easing.type: Easing.InOutBack } }
    transform: Scale { origin { x: power.width / 2; y: power.height / 2 } xScale: power.grown; yScale: power.grown }

    Icon {
        anchors { right: parent.right; top: parent.top; rightMargin: -8; topMargin: -8 }
        visible: power.badge
        sprite: power.badge
        size: 34
    }
}
