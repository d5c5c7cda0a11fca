import QtQuick
import Rome

// The paper background of a tile, with a ring if the tile is chosen.
Rectangle {
    id: ground

    property Item tile  // an item with `hovered`, `down` and `visualFocus`
    property bool chosen
    property bool isLocked  // can't be chosen yet

    radius: 5
    color: isLocked ? Style.paperLocked
        : tile.down ? Style.paperDown
        : tile.hovered ? Style.paperLit
        : Style.paper
    border { width: chosen ? 2 : Style.hair; color: chosen ? Style.gold : Style.bronze }

    Rectangle {  // the ring
        z: -1
        visible: ground.chosen
        anchors { fill: parent; margins: -5 }
        radius: 9
        color: Style.tyrian
        border { width: Style.hair; color: Qt.darker(Style.tyrian, 1.5) }
    }
    FocusRing { shown: ground.tile.visualFocus }
}
