import QtQuick
import Rome

// One seat of the senate, for panels. A small one shows only the colour of the holder's house, a larger one the
// holder's seal and power. map/HallView.cpp draws the same seats in the hall.
Item {
    id: seat

    property real size: 26
    property bool isTaken
    // The god of the holder's house; 7 = the holder's alliance has no house, -1 = the holder has no alliance
    property int god: -1
    property string seal
    property string power
    property int ring: -1  // in the circle: 0 (the emperor's seat) to 4 (the outermost); -1 = in a chamber
    property bool isOwn
    property bool isWithinReach  // the player can reach it from their own seat

    readonly property bool showsSeal: isTaken && size > 70
    // The colour of the holder's house
    readonly property color dye: Gods.dye(god)
    readonly property color metal: Gods.seatMetal(ring)  // the colour of the rim

    width: size
    height: size

    Rectangle {  // the glow of the player's seat, and of those within reach
        visible: seat.isWithinReach || seat.isOwn
        anchors { fill: parent; margins: -seat.size * (seat.isOwn ? 0.2 : 0.1) }
        radius: width / 2
        color: seat.isOwn ? Style.gold : "#fffdf4"
        border {
            width: Math.max(1, seat.size / 30)
            color: seat.isOwn ? Style.bronzeDark : "#d9a93c"
        }
    }
    Rectangle {  // a free seat: a hollow in the marble
        visible: !seat.isTaken
        anchors { fill: parent; margins: seat.size * 0.1 }
        radius: width / 2
        gradient: Blend { from: "#bfae8f"; to: "#e2d6be" }
        border { width: Math.max(1, seat.size / 24); color: "#b7a585" }
    }
    Rectangle {  // the shadow
        visible: seat.isTaken && seat.size > 40
        x: seat.size * 0.04
        y: seat.size * 0.07
        width: seat.size
        height: seat.size
        radius: seat.size / 2
        color: "#40301808"
    }
    Rectangle {  // the rim, and in it the colour of the holder's house
        visible: seat.isTaken
        anchors.fill: parent
        radius: width / 2
        gradient: Blend { from: Qt.lighter(seat.metal, 1.3); to: Qt.darker(seat.metal, 1.3) }
        border { width: Math.max(1, seat.size / 40); color: "#b03b2414" }
        Rectangle {
            anchors { fill: parent; margins: seat.size * (seat.ring >= 0 ? 0.1 : 0.06) }
            radius: width / 2
            gradient: Blend { from: Qt.lighter(seat.dye, 1.18); to: Qt.darker(seat.dye, 1.14) }
            border { width: seat.size > 40 ? 1 : 0; color: "#603b2414" }
        }
    }
    Loader {
        active: seat.showsSeal
        anchors.centerIn: parent
        sourceComponent: Seal { design: seat.seal; size: Math.round(seat.size * 0.62) }
    }
    Loader {
        active: seat.showsSeal && seat.power
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: -8
        }
        sourceComponent: Tag { height: 34; sprite: "IcnSingleSword"; tint: Style.gold; markup: seat.power }
    }
}
