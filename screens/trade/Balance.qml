import QtQuick
import Rome

// The player's balance of coins or points, above the upper right corner of a page.
Amount {
    objectName: "balance"
    anchors { right: parent.right; rightMargin: 12 }
    y: -78
    height: 50
    sprite: "resource_icon_coin"
}
