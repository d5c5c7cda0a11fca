import QtQuick
import Rome

// A large view of one card, with its effect, the number held, and buttons to play it.
PanelFrame {
    id: panel

    property var filling  // { sprite, before, after, cap }: the stock that the card fills; cap may be empty
    property string reason  // why the card can't be played

    w: 1060
    h: 600

    Item {  // clips the rays at the panel's edge
        anchors { fill: parent; margins: -24 }
        clip: true
        Rays {
            x: bCard.x + 24 + (bCard.width - width) / 2
            y: bCard.y + 24 + (bCard.height - height) / 2
            size: 640
            spin: 0
            opacity: 0.9
        }
    }
    BehaviourCard {
        id: bCard
        objectName: "bCard"
        anchors {
            left: parent.left
            leftMargin: 34
            verticalCenter: parent.verticalCenter
            verticalCenterOffset: -2
        }
        size: 290
    }
    Column {
        anchors {
            left: bCard.right
            leftMargin: 76
            right: parent.right
            rightMargin: 24
            verticalCenter: parent.verticalCenter
        }
        spacing: 18
        Carved {
            objectName: "txtName"
            width: parent.width
            fontSizeMode: Text.HorizontalFit
            color: Style.tyrian
            font.pixelSize: Style.large
        }
        Paragraph { objectName: "txtDescription" }
        Row {  // the stock before and after
            objectName: "filling"
            visible: !!panel.filling
            spacing: Style.gap
            Growth {
                anchors.verticalCenter: parent.verticalCenter
                sprite: panel.filling?.sprite ?? ""
                size: 44
                now: panel.filling?.before ?? ""
                next: panel.filling?.after ?? ""
            }
            Label {
                visible: !!panel.filling?.cap
                markup: "/ " + (panel.filling?.cap ?? "")
                height: 48
                color: Style.inkSoft
            }
        }
        TimeLeft {
            objectName: "timeLeft"
            visible: until > 0
            color: Style.leaf
        }
        Item { width: 1; height: 10 }
        Column {
            objectName: "contBtns"
            width: parent.width
            spacing: Style.gap
            PriceButton { objectName: "btnPlayCard"; width: parent.width; face: Style.laurel }
            PriceButton { objectName: "btnPlayCardOnce"; width: parent.width; face: Style.stone }
            Paragraph {
                objectName: "txtReason"
                visible: markup
                markup: panel.reason
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
        }
    }
}
