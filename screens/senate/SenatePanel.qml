import QtQuick
import Rome

// The panel over the senate's hall. The side panel at the left edge shows the state of the senate. Buttons at the
// circle's rim turn it, and a button at the player's seat collects what the seat has earned.
Fader {
    id: panel

    // Positions and lengths in the hall, in units of this panel
    property point circleCenter
    property real step: 24  // a step of the floor, the hall's unit of length
    property point ownSeat  // the middle of the player's seat
    property real ownWidth: 24  // width of the player's seat

    property bool isCovered  // by another panel; buttons over the hall are hidden then
    property string turnHint  // of the buttons that turn the circle

    readonly property real sideWidth: side.width
    // The hall ends at the side panel's edge, and so do the buttons over it.
    component Floating: Medal {
        readonly property bool isOverHall: x > side.width - 10 && x < panel.width && y > -size && y < panel.height
        visible: !panel.isCovered && isOverHall
    }
    component PlateText: Strong {  // on the tribute hall's plate
        x: 6
        width: parent.width - 12
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
    }

    anchors.fill: parent

    Repeater {  // each pushes the circle's rim up or down
        // Degrees: `angle` is the place on the rim, from the north; `arrow` turns the picture. `direction` is 1 for a
        // clockwise turn.
        model: [
            { name: "btnRotLeftTop", angle: -57, arrow: -90, direction: 1 },
            { name: "btnRotLeftBottom", angle: -79, arrow: 90, direction: -1 },
            { name: "btnRotRightTop", angle: 57, arrow: -90, direction: -1 },
            { name: "btnRotRightBottom", angle: 79, arrow: 90, direction: 1 }
        ]
        Floating {
            required property var modelData
            readonly property real angle: modelData.angle * Math.PI / 180
            readonly property real distance: 8.6 * panel.step + 38  // from the circle's middle to just outside it
            readonly property real wantedX: panel.circleCenter.x + distance * Math.sin(angle) - size / 2
            objectName: modelData.name
            size: 60
            // Keeps clear of the display's buttons at the right edge, until its place on the rim has left the window.
            x: wantedX < panel.width ? Math.min(wantedX, panel.width - 170) : wantedX
            y: panel.circleCenter.y - distance * Math.cos(angle) - size / 2
            face: Style.dusk
            sprite: "IcnRightTriangle"
            iconAngle: modelData.arrow
            hint: panel.turnHint
            onClicked: panel.turned(modelData.direction)
        }
    }
    signal turned(int direction)

    Floating {
        id: earnings
        objectName: "ImpPointsComCircle"
        property bool isUsable  // the player has a seat, and the world hasn't ended
        property bool full  // the seat earns no more until the player collects
        property string amount  // on a separate plate, as a medal's figures are hard to read on marble
        // From the seat's middle, to the right and up. The button stays within the glow around the player's seat, as
        // rivals sit close behind it.
        readonly property real distance: Math.max(0, 0.58 * panel.ownWidth - size / 2) / Math.SQRT2
        visible: isUsable && !panel.isCovered && isOverHall
        x: panel.ownSeat.x + distance - size / 2
        y: panel.ownSeat.y - distance - size / 2
        size: Math.max(44, Math.min(72, 0.66 * panel.ownWidth))
        face: Style.paper
        bubbleFace: Style.clay  // a warning: nothing is earned
        sprite: "IcnImperialPoints"
        Rectangle {
            anchors.fill: parent
            radius: width / 2
            color: "transparent"
            border { width: 4; color: earnings.full ? "#5c9a2f" : "#e8a33c" }
        }
        Tag {
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: -16
            }
            height: 32
            markup: earnings.amount
        }
    }
    SenateSidePanel { id: side; objectName: "side" }

    Column {
        id: tributeHall
        objectName: "btnOpenTributeHallParent"
        // The time since the shelves were filled, as a part of the time between two fillings
        property real fill
        property bool ready  // the player may collect
        property bool canEnter
        visible: canEnter && !panel.isCovered
        anchors { left: side.right; leftMargin: 28; bottom: parent.bottom; bottomMargin: 20 }
        spacing: -6
        Item {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 116
            height: 116
            Arc { anchors.fill: parent; thickness: 12; fill: tributeHall.fill }
            Medal {
                anchors.centerIn: parent
                objectName: "btn"
                size: 96
                sprite: "resource_icon_wine"
                face: Style.paper
                opacity: tributeHall.ready ? 1 : Style.pale
                bubble: tributeHall.ready ? "!" : ""
            }
        }
        MapPlate {
            width: 136
            height: 84
            PlateText { objectName: "txt"; y: 1; color: Style.gold; font.pixelSize: Style.small }
            PlateText { objectName: "txtRestocked"; y: 28; color: Style.ivory; font.pixelSize: 18 }
            TimeLeft {
                objectName: "txtTime"
                anchors.horizontalCenter: parent.horizontalCenter
                y: 52
                scale: Style.scaleToFit(implicitWidth, parent.width - 12)
                sprite: ""
                color: Style.ivory
                textSize: Style.tiny
            }
        }
    }
}
