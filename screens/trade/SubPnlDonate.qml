import QtQuick
import Rome

// A donation: the player's balance, what was given already, and the amount to add. Imperial points that open a building
// are given all at once.
Fader {
    id: page

    property bool canChooseAmount: true
    property string sprite  // icon of the gift
    property int gift  // the amount that is given
    property var giver: ({})  // the player's store: { name, sprite, stored, capacity }
    property var receiver: ({})  // the building or fund, with the same fields
    // Between the stores and the slider; a low window has little room.
    readonly property real gap: Math.min(44, (donateButton.y - head.height - giverStore.height - slider.height) / 2)

    anchors.fill: parent

    Strong { id: head; objectName: "txtTitle"; color: Style.tyrian }
    Button {
        objectName: "btnBack"
        anchors { right: parent.right; top: parent.top; topMargin: -8 }
        width: 84
        height: 56
        face: Style.stone
        sprite: "IcnBack"
    }
    TradeStore {
        id: giverStore
        anchors { top: head.bottom; topMargin: Math.min(34, page.gap) }
        width: Math.min(400, parent.width * 0.4)
        record: page.giver
        change: -page.gift
    }
    TradeStore {
        anchors { top: giverStore.top; right: parent.right }
        width: giverStore.width
        record: page.receiver
        change: page.gift
    }
    Column {
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: giverStore.verticalCenter }
        spacing: 6
        Icon { anchors.horizontalCenter: parent.horizontalCenter; sprite: page.sprite; size: 84 }
        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            sprite: "arrowOuterGlow"
            tint: Style.laurel
            size: 44
        }
    }
    TradeSliderControl {
        id: slider
        objectName: "TradeSliderControl"
        visible: page.canChooseAmount
        anchors { top: giverStore.bottom; topMargin: page.gap; left: parent.left; right: parent.right }
        twoWay: false
        sprite: page.sprite
    }
    Paragraph {
        objectName: "txtNote"
        anchors {
            left: parent.left
            right: donateButton.left
            rightMargin: 30
            verticalCenter: donateButton.verticalCenter
        }
        color: Style.inkSoft
    }
    PriceButton {
        id: donateButton
        objectName: "btnDonate"
        anchors { right: parent.right; bottom: parent.bottom }
        width: 360
        face: Style.laurel
    }
}
