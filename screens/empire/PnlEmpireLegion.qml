import QtQuick
import Rome

// The ring around a legion, ship or army on the map, with its orders.
Fader {
    id: panel

    // What a ship or collectors carry. While collectors are on their way out, the amount is empty.
    property string goodsAmount
    property string goodsSprite
    property bool isMoving
    property string arrivalLabel  // such as "Arrives in"
    readonly property bool isInSight: ring.isInSight

    anchors.fill: parent

    SmallOptionsPanel { objectName: "contSelectLegionToAttackWith" }
    Ring { id: ring; objectName: "ring"; visible: isInSight }
    Item {
        visible: panel.isInSight
        x: ring.center.x
        readonly property bool areButtonsAbove: ring.endOfButtonsY <= 0
        readonly property real clearOfButtons: Style.isLow ? 100 : 130  // below all buttons
        y: ring.y + (areButtonsAbove ? 64 : clearOfButtons)
        MouseArea { anchors.fill: banner }  // keeps taps on the banner from the map
        LegionBanner { id: banner; objectName: "LegionBanner"; x: -width / 2 }
        MapPlate {  // the goods on board and the time until arrival
            visible: panel.isMoving
            anchors { horizontalCenter: banner.horizontalCenter; top: banner.bottom; topMargin: 10 }
            width: trip.width + 40
            height: 54
            Row {
                id: trip
                anchors.centerIn: parent
                spacing: Style.gap
                Amount {
                    visible: sprite
                    layoutDirection: Qt.RightToLeft
                    sprite: panel.goodsSprite
                    tint: Style.ivory
                    size: 40
                    markup: panel.goodsAmount
                    color: Style.ivory
                    textSize: Style.body
                    anchors.verticalCenter: parent.verticalCenter
                }
                Label {
                    markup: panel.arrivalLabel
                    color: Style.ivory
                    anchors.verticalCenter: parent.verticalCenter
                }
                TimeLeft {
                    objectName: "txtTime"
                    color: Style.ivory
                    anchors.verticalCenter: parent.verticalCenter
                }
            }
        }
    }
}
