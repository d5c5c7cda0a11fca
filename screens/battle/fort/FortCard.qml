import QtQuick
import Rome
import ".."

// What may stand in a fort: its picture, its fort points, and how many of it the plan has.
FieldCard {
    id: card

    property string points
    property bool first            // the first of the buildings: they stand a little apart

    y: parent ? parent.height - height - 18 : 0
    leftPadding: first ? 16 : 0

    Row {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 5 }
        spacing: 4
        Strong { markup: card.points; color: card.chosen ? Style.ivory : Style.ink; font.pixelSize: 21 }
        Icon { sprite: "IcnFort"; tint: card.chosen ? Style.ivory : Style.inkSoft; size: 20; anchors.verticalCenter: parent.verticalCenter }
    }
}
