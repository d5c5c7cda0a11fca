import QtQuick
import Rome
import ".."

// An item that can be built in a fort, with its points and how many of it the plan has.
FieldCard {
    id: card

    property string points
    property bool isFirstBuilding  // leaves a gap to the cards of the troops

    ignoresDoubleTap: true  // the second tap would put the item away again
    y: parent ? parent.height - height - 18 : 0
    leftPadding: isFirstBuilding ? 16 : 0

    Amount {
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 5
        }
        spacing: 4
        layoutDirection: Qt.RightToLeft
        sprite: "IcnFort"
        tint: card.chosen ? Style.ivory : Style.inkSoft
        size: 20
        markup: card.points
        color: card.chosen ? Style.ivory : Style.ink
        textSize: Style.tiny
    }
}
