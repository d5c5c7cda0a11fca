import QtQuick
import Rome

// What may stand in a fort: its picture, its fort points, and how many of it the plan has.
Tappable {
    id: card

    property string picture
    property string points
    property string count
    property bool chosen
    property bool first            // the first of the buildings: they stand a little apart

    implicitWidth: 92 + (first ? 16 : 0); implicitHeight: 124
    y: parent ? parent.height - height - 18 : 0
    leftPadding: first ? 16 : 0
    z: chosen
    property real grown: chosen ? 1.16 : 1
    Behavior on grown { NumberAnimation { duration: 300; easing.type: Easing.OutBack } }
    transform: Scale { origin { x: card.width / 2; y: card.height } xScale: card.grown; yScale: card.grown }

    background: Item {
        Plate {
            anchors { fill: parent; leftMargin: card.leftPadding }
            face: card.chosen ? Style.laurel : card.enabled ? "#e7d9b8" : "#a89c86"
            pressed: card.down
            Rectangle {
                anchors { fill: parent; margins: 7; bottomMargin: 34 }
                gradient: Blend { from: "#d6dcc0"; to: "#98a372" }
                border { width: Style.hair; color: Style.bronzeDark }
            }
            FocusRing { shown: card.visualFocus }
        }
    }
    contentItem: Item {
        Icon { anchors.horizontalCenter: parent.horizontalCenter; y: 8; sprite: card.picture; size: 76; opacity: card.enabled ? 1 : 0.5 }
        Row {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 5 }
            spacing: 4
            Strong { markup: card.points; color: card.chosen ? Style.ivory : Style.ink; font.pixelSize: 21 }
            Icon { sprite: "IcnFort"; tint: card.chosen ? Style.ivory : Style.inkSoft; size: 20; anchors.verticalCenter: parent.verticalCenter }
        }
    }
    Rectangle {  // how many the plan has
        z: 1
        anchors { right: parent.right; top: parent.top; rightMargin: -6; topMargin: -8 }
        width: Math.max(32, pip.implicitWidth + 14); height: 32; radius: 16
        visible: card.count
        color: Style.laurel
        border { width: 2; color: Style.gold }
        Strong { id: pip; anchors.centerIn: parent; markup: card.count; color: Style.ivory; font.pixelSize: 21 }
    }
}
