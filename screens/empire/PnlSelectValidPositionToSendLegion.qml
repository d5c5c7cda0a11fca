import QtQuick
import Rome

// Tells the player to choose a place on the map, explains the grey land, and offers to cancel.
Fader {
    id: strip

    property string task
    property string note
    property string sprite: "IcnLegs"
    readonly property bool isLow: Style.isLow
    property Item cities  // the row of the player's cities beside which the strip lies; null = it lies at the top
    readonly property real maxLeftEdge: width - plate.width - 380  // leaves room for the buttons at the right
    readonly property real leftEdge: cities ? Math.min(cities.mapToItem(strip, cities.width + 16, 0).x, maxLeftEdge)
        : Style.besideSearch

    anchors.fill: parent

    MapPlate {
        id: plate
        x: Math.max(strip.leftEdge, (parent.width - width) / 2)
        y: strip.cities ? parent.height - height - 14 : 112
        width: texts.x + texts.width + 26 + (cancel.visible ? cancel.width + 22 : 0)
        height: 112
        MouseArea { anchors.fill: parent }
        Icon {
            id: sign
            x: 28
            anchors.verticalCenter: parent.verticalCenter
            sprite: strip.sprite
            tint: Style.gold
            size: 60
        }
        Column {
            id: texts
            objectName: "txt"
            anchors { left: sign.right; leftMargin: 24; verticalCenter: parent.verticalCenter }
            Strong { markup: strip.task; color: Style.ivory }
            Label { markup: strip.note; color: "#cdbcae" }
        }
        Button {
            id: cancel
            objectName: "btnCancel"
            anchors { right: parent.right; rightMargin: 22; verticalCenter: parent.verticalCenter }
            width: 170
            face: Style.stone
        }
    }
}
