import QtQuick
import Rome

// A tactical power, or a category that opens a menu.
Medal {
    id: power

    property string badge  // image for the level of its research
    property string price  // in tactical points
    property bool chosen

    size: 92
    isDisabledByTutorial: !chosen && Style.isDisabledByTutorial(power)  // the selected power stays bright
    face: chosen ? Style.laurel : Style.tyrian
    z: chosen
    property real growth: chosen ? 1.2 : 1
    Behavior on growth { NumberAnimation { duration: 250; easing.type: Easing.InOutBack } }
    transform: Scale {
        origin { x: power.width / 2; y: power.height / 2 }
        xScale: power.growth
        yScale: power.growth
    }

    Icon {
        anchors { right: parent.right; top: parent.top; margins: -8 }
        sprite: power.badge
        size: 34
    }
    Tag {
        anchors {
            horizontalCenter: parent.horizontalCenter
            verticalCenter: parent.bottom
            verticalCenterOffset: 2
        }
        height: 36
        sprite: "IcnTacticalPointsColouredSmall"
        markup: power.price
    }
}
