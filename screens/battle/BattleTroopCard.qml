import QtQuick
import Rome

// A cohort of the attacker with its strength and price, and its health once it fights.
FieldCard {
    id: card

    property bool hasAllTroops  // at full strength
    property string price
    property real health: -1  // below 0 = not on the field
    property bool hasGoneHome  // it has no missiles left and doesn't fight any more

    countFace: hasGoneHome ? Style.inkDisabled
        : hasAllTroops ? Style.laurel
        : Style.clay
    spriteOpacity: !hasGoneHome && (enabled || health >= 0) ? 1 : Style.pale

    Strong {
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 5
        }
        visible: card.health < 0 && !card.hasFallen
        markup: card.price
        color: card.chosen ? Style.ivory : Style.ink
        font.pixelSize: Style.tiny
    }
    Progress {
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 10
        }
        visible: card.health >= 0 && !card.hasFallen
        width: 76
        height: 15
        fill: card.health
        face: card.hasGoneHome ? Style.inkDisabled
            : card.health > 0.3 ? Style.laurel
            : Style.clay
    }
}
