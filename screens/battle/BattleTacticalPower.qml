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
    Rectangle {
        anchors {
            horizontalCenter: parent.horizontalCenter
            verticalCenter: parent.bottom
            verticalCenterOffset: 2
        }
        visible: power.price
        width: cost.width + 18
        height: 30
        radius: 15
        color: Style.plaque
        border { width: Style.hair; color: Style.bronze }
        Amount {
            id: cost
            anchors.centerIn: parent
            spacing: 3
            sprite: "IcnTacticalPointsColouredSmall"
            size: 22
            markup: power.price
            color: Style.ivory
            textSize: Style.small
        }
    }
}
