import QtQuick
import Rome

// The background of cards: paper with a border of bronze.
Item {
    id: ground
    property Item card  // an item with `hovered`, `down` and `visualFocus`
    property color from: card.down ? Style.paperDown : Style.paper  // colour at the top
    property color to: card.down ? "#d9c393" : "#efe1c2"            // colour at the bottom
    property color rimColour: card.hovered ? Style.bronzeLight : Style.bronze
    property color edgeColour: Style.bronzeDark  // line around the rim
    property alias shade: shadow.opacity
    property alias reach: shadow.reach

    function pulse() { light.createObject(paper) }  // lights up once

    Shadow { id: shadow; opacity: 0.6 }
    Rectangle {
        anchors.fill: parent
        radius: 5
        color: ground.rimColour
        border { width: Style.hair; color: ground.edgeColour }
    }
    Rectangle {
        id: paper
        anchors { fill: parent; margins: 4 }
        radius: 2
        gradient: Blend { from: ground.from; to: ground.to }
    }
    Component { id: light; Shine {} }
    FocusRing { shown: ground.card.visualFocus }
}
