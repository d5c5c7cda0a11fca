import QtQuick
import Rome

// A tactical power, or a category that opens a menu.
Medal {
    id: power

    property string badge  // image for the level of its research
    property bool chosen

    size: 92
    isDisabledByTutorial: !chosen && Style.isDisabledByTutorial(power)  // the selected power stays bright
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
