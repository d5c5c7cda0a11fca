import QtQuick
import Rome

// The player's balance of denarii or imperial points, above the upper right corner of a page.
Row {
    property string amount
    property string sprite: "resource_icon_coin"
    objectName: "balance"
    anchors { right: parent.right; rightMargin: 12 }
    y: -78
    height: 50
    spacing: 10
    Icon { sprite: parent.sprite; size: 40; anchors.verticalCenter: parent.verticalCenter }
    Strong { markup: parent.amount; anchors.verticalCenter: parent.verticalCenter }
}
