import QtQuick
import Rome

// The background of a row, which shows whether it is hovered, chosen or the player's own.
Rectangle {
    id: ground

    property Item row  // an item with `hovered`, `down` and `visualFocus`; null if taps do nothing
    property bool striped
    property bool chosen
    property bool isOwn
    property bool ruled: true  // has a line at its foot

    function pulse() { light.createObject(ground) }

    color: chosen ? Style.chosenRow
        : row?.down ? "#e6d2a6"
        : row?.hovered ? Style.hoveredRow
        : isOwn ? Style.ownGround
        : striped ? Style.stripe
        : "transparent"
    border { width: chosen ? 2 : 0; color: Style.bronze }
    Behavior on color { ColorAnimation { duration: Style.quick / 2 } }

    Component { id: light; Shine {} }
    Hairline { anchors.bottom: parent.bottom; visible: ground.ruled && !ground.chosen }
    Rectangle {
        visible: ground.chosen || ground.isOwn
        width: 6
        height: parent.height
        color: Style.tyrian
    }
    FocusRing { shown: !!ground.row?.visualFocus; gap: -2 }
}
