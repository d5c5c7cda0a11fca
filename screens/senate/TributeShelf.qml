import QtQuick
import Rome

// A shelf of the tribute hall: its goods, and the amount that a senator gets.
Tappable {
    id: shelf

    property int number
    property string sprite
    property string amount
    property bool isLocked
    property bool cannotCollect  // the player has to wait for the next turn to take goods
    readonly property bool isDull: cannotCollect || isLocked

    implicitWidth: 212
    implicitHeight: 360
    transform: ButtonScale { button: shelf }
    background: CardGround {
        card: shelf
        isLocked: shelf.isLocked
        shade: 0
    }
    contentItem: Item {
        Niche {
            anchors { fill: parent; margins: 14; bottomMargin: 84 }
            rim: 3
            dye: shelf.isDull ? "#b5a68f" : Style.tyrian
            Rectangle {
                width: parent.width
                height: 8
                anchors.bottom: parent.bottom
                color: Style.bronze
                Hairline { height: 2; color: Style.bronzeLight; opacity: 1 }
            }
            Carved {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 24
                markup: Rich.roman(shelf.number)
                color: shelf.isDull ? Style.stone : Style.gold
            }
            Icon {
                anchors {
                    horizontalCenter: parent.horizontalCenter
                    bottom: parent.bottom
                    bottomMargin: 18
                }
                sprite: shelf.isLocked ? "icnLock" : shelf.sprite
                tint: Style.stone
                size: shelf.isLocked ? 84 : 140
                opacity: shelf.cannotCollect ? Style.pale : 1
            }
        }
        Strong {
            anchors {
                horizontalCenter: parent.horizontalCenter
                bottom: parent.bottom
                bottomMargin: 22
            }
            markup: shelf.amount
            font.pixelSize: Style.heading
        }
    }
}
