import QtQuick
import Rome

// One card, large: what it does, how many he holds, and the way to play it.
PanelFrame {
    w: 1060; h: 600

    Item {  // no light beyond the slab
        anchors { fill: parent; margins: -24 }
        clip: true
        Icon { x: bCard.x + 24 + (bCard.width - width) / 2; y: bCard.y + 24 + (bCard.height - height) / 2; size: 640; sprite: "Ornaments/rays"; opacity: 0.9 }
    }
    BehaviourCard {
        id: bCard
        objectName: "bCard"
        anchors { left: parent.left; leftMargin: 34; verticalCenter: parent.verticalCenter; verticalCenterOffset: -2 }
        size: 290; enabled: false
    }
    Column {
        anchors { left: bCard.right; leftMargin: 76; right: parent.right; rightMargin: 24; verticalCenter: parent.verticalCenter }
        spacing: 18
        Strong { objectName: "txtName"; width: parent.width; fontSizeMode: Text.HorizontalFit; minimumPixelSize: 24; color: Style.tyrian; font { family: Style.carved; pixelSize: 46; weight: Font.Normal } }
        Label { objectName: "txtDescription"; width: parent.width; wrapMode: Text.Wrap }
        Item { width: 1; height: 26 }
        Column {
            objectName: "contBtns"
            width: parent.width
            spacing: Style.gap
            PriceButton { objectName: "btnPlayCard"; width: parent.width; face: Style.laurel }
            PriceButton { objectName: "btnPlayCardOnce"; width: parent.width; face: Style.stone }
        }
    }
}
