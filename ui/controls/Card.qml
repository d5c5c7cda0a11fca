import QtQuick
import Rome

// A card to choose, with picture, name (`text`), note and price.
Tappable {
    id: card

    property string sprite
    property color tint: "#000"  // replaces the black in the picture
    property string price
    property string note
    property bool isLocked

    implicitWidth: 236
    implicitHeight: 300
    transform: ButtonScale { button: card }

    background: CardGround { card: card }
    contentItem: Item {
        Rectangle {
            x: 12
            y: 12
            width: parent.width - 24
            height: 156
            border { width: Style.hair; color: Style.bronze }
            Landscape { anchors { fill: parent; margins: 1 } opacity: card.isLocked ? Style.pale : 1 }
            Icon {
                anchors.centerIn: parent
                sprite: card.sprite
                tint: card.tint
                size: 150
                opacity: card.isLocked ? Style.pale : 1
            }
            Icon {
                anchors.centerIn: parent
                sprite: card.isLocked ? "icnLock" : ""
                tint: Style.dusk
                size: 64
            }
        }
        Strong {
            // A locked card without note and price has a whole sentence instead of a name.
            readonly property bool isSentence: card.isLocked && !card.note && !card.price
            x: 10
            y: 176
            width: parent.width - 20
            markup: card.text
            font.pixelSize: isSentence ? Style.small : 26
            fontSizeMode: isSentence ? Text.FixedSize : Text.HorizontalFit
            wrapMode: isSentence ? Text.Wrap : Text.NoWrap
            horizontalAlignment: Text.AlignHCenter
        }
        Label {
            x: 10
            y: 208
            width: parent.width - 20
            markup: card.note
            fontSizeMode: Text.HorizontalFit
            color: card.isLocked ? Style.clay : Style.inkSoft
            font.pixelSize: Style.small
            horizontalAlignment: Text.AlignHCenter
        }
        Hairline { x: 20; y: 248; width: parent.width - 40; visible: card.price }
        Strong {
            y: 254
            height: 36
            anchors.horizontalCenter: parent.horizontalCenter
            scale: Style.scaleToFit(implicitWidth, card.width - 20)  // shrinks prices in several goods
            markup: card.price
            font.pixelSize: Style.small
        }
    }
}
