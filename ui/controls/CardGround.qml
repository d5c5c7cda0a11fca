import QtQuick
import Rome

// The background of cards: paper with a border of bronze.
Item {
    id: ground
    property Item card  // an item with `hovered`, `down` and `visualFocus`
    property bool isLocked  // the card can't be used yet
    property alias shade: shadow.opacity
    property alias reach: shadow.reach

    function pulse() { light.createObject(paper) }  // lights up once

    Shadow { id: shadow; opacity: 0.6 }
    Rectangle {
        anchors.fill: parent
        radius: 5
        color: ground.card.hovered ? Style.bronzeLight : Style.bronze
        border { width: Style.hair; color: Style.bronzeDark }
    }
    Rectangle {
        id: paper
        anchors { fill: parent; margins: 4 }
        radius: 2
        gradient: Blend {
            from: ground.isLocked ? Style.paperLocked
                : ground.card.down ? Style.paperDown
                : Style.paper
            to: ground.isLocked ? Style.disabled
                : ground.card.down ? "#d9c393"
                : "#efe1c2"
        }
    }
    Component { id: light; Shine {} }
    FocusRing { shown: ground.card.visualFocus }
}
