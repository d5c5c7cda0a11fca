import QtQuick
import Rome

// A card at the bottom of the battlefield: a picture and a number. Its children are shown below the picture.
Tappable {
    id: card

    property string sprite
    property string count  // not shown if empty or "0"
    property color countFace: Style.laurel
    property bool chosen
    property bool hasFallen
    property real spriteOpacity: enabled ? 1 : Style.pale
    default property alias body: content.data

    implicitWidth: 92 + leftPadding  // the padding is a gap to the card on the left
    implicitHeight: 124
    z: chosen
    property real growth: chosen ? 1.2 : 1  // `scale` is used by animations that draw attention to the card
    Behavior on growth { NumberAnimation { duration: 500; easing.type: Easing.InOutBack } }
    transform: Scale {
        origin { x: card.width / 2; y: card.height }
        xScale: card.growth
        yScale: card.growth
    }

    background: Item {
        Plate {
            anchors { fill: parent; leftMargin: card.leftPadding }
            face: card.chosen ? Style.laurel
                : card.enabled ? "#e7d9b8"
                : "#a89c86"
            pressed: card.down
            Rectangle {
                anchors { fill: parent; margins: 7; bottomMargin: 34 }
                gradient: Blend { from: "#d6dcc0"; to: "#98a372" }
                border { width: Style.hair; color: Style.bronzeDark }
                opacity: card.hasFallen ? 0.25 : 1
            }
            FocusRing { shown: card.visualFocus }
        }
    }
    contentItem: Item {
        id: content
        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 6
            sprite: card.sprite
            size: 80
            opacity: card.hasFallen ? 0.2 : card.spriteOpacity
        }
    }
    Tag {
        z: 1
        anchors { right: parent.right; top: parent.top; rightMargin: -6; topMargin: -8 }
        height: 34
        face: card.countFace
        markup: card.count === "0" ? "" : card.count
    }
}
