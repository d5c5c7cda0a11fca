import QtQuick
import Rome

// One cohort of the attacker: who, how many, at what price; once it fights, how it fares.
Tappable {
    id: card

    property string picture
    property string count
    property bool whole          // at full strength
    property string price
    property real health: -1     // below 0: not on the field
    property bool fallen
    property bool chosen

    implicitWidth: 92; implicitHeight: 124
    z: chosen
    property real grown: chosen ? 1.2 : 1   // `scale` belongs to whoever draws attention to the card
    Behavior on grown { NumberAnimation { duration: 500; easing.type: Easing.InOutBack } }
    transform: Scale { origin { x: card.width / 2; y: card.height } xScale: card.grown; yScale: card.grown }

    background: Item {
        Plate {
            anchors.fill: parent
            face: card.chosen ? Style.laurel : card.enabled ? "#e7d9b8" : "#a89c86"
            pressed: card.down
        }
        Rectangle {
            anchors { fill: parent; margins: 7; bottomMargin: 34 }
            gradient: Blend { from: "#d6dcc0"; to: "#98a372" }
            border { width: Style.hair; color: Style.bronzeDark }
            opacity: card.fallen ? 0.25 : 1
        }
    }
    contentItem: Item {
        Icon {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 6 }
            sprite: card.picture
            size: 80
            opacity: card.fallen ? 0.2 : card.enabled || card.health >= 0 ? 1 : 0.6
        }
        Label {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 5 }
            visible: card.health < 0 && !card.fallen
            markup: card.price
            color: card.chosen ? Style.ivory : Style.ink
            font { pixelSize: 20; weight: Font.DemiBold }
        }
        Progress {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 10 }
            visible: card.health >= 0 && !card.fallen
            width: 76; implicitHeight: 15
            fill: Math.max(0, card.health)
            face: card.health > 0.3 ? Style.laurel : Style.clay
        }
    }
    Rectangle {  // how many men
        anchors { right: parent.right; top: parent.top; rightMargin: -6; topMargin: -8 }
        width: Math.max(32, pip.implicitWidth + 14); height: 32; radius: 16
        visible: card.count && card.count !== "0"
        color: card.whole ? Style.laurel : Style.clay
        border { width: 2; color: Style.gold }
        Strong { id: pip; anchors.centerIn: parent; markup: card.count; color: Style.ivory; font.pixelSize: 21 }
    }
}
