import QtQuick
import Rome

// A pack of cards. With a price it is for sale; without one it is a prize and can't be tapped.
// ui/CardPackButtonObject.h has the class.
Tappable {
    id: pack

    property string sprite: "cardPackAngleBlue"
    property string name
    property string price  // if empty, the pack is a prize
    property color glow: "#3f6ea8"  // colour of the light behind the picture
    property int count  // number of packs; when it grows, the button counts up to it
    property bool isTooExpensive  // the player can't afford it: grey

    property int shownCount: count  // the displayed number, which follows `count`
    property int lastCount  // 0 at first: the first number appears at once
    onCountChanged: {
        countUp.stop()
        if (lastCount > 0 && count > lastCount) {
            countUp.from = shownCount
            countUp.to = count
            countUp.start()
            grow.restart()
        } else {
            shownCount = count
        }
        lastCount = count
    }
    NumberAnimation { id: countUp; target: pack; property: "shownCount"; duration: 500 }

    implicitWidth: 236
    implicitHeight: price ? 340 : 276
    enabled: price
    transform: ButtonScale { button: pack }

    background: CardGround { card: pack }
    contentItem: Item {
        Rectangle {
            x: 5
            y: 5
            width: parent.width - 10
            height: 206
            clip: true
            gradient: Blend {
                from: pack.isTooExpensive ? "#d5c9b3" : Qt.tint("#f4ead6", Qt.alpha(pack.glow, 0.45))
                to: pack.isTooExpensive ? Style.disabled : Qt.tint("#e0d0ae", Qt.alpha(pack.glow, 0.8))
            }
            Icon {
                anchors.centerIn: parent
                size: 230
                sprite: "Ornaments/light"
                opacity: pack.isTooExpensive ? Style.pale : 1
            }
            Icon {
                anchors.centerIn: parent
                sprite: pack.sprite
                size: 172
                opacity: pack.isTooExpensive ? Style.pale : 1
            }
        }
        Strong {
            objectName: "txtPackName"
            x: 10
            y: 214
            width: parent.width - 20
            height: 52
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.WordWrap
            fontSizeMode: Text.Fit
            lineHeight: 0.85
            markup: pack.name
            color: pack.isTooExpensive ? Style.inkSoft : Style.ink
            font.pixelSize: Style.body
        }
        Well {
            visible: pack.price
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 12 }
            height: 56
            Amount {
                objectName: "txtVevovoCost"
                anchors.centerIn: parent
                layoutDirection: Qt.RightToLeft
                sprite: "vevovo_small_pile"
                size: 38
                markup: pack.price
                color: pack.isTooExpensive ? Style.clayLight : Style.gold
            }
        }
        Tag {
            id: copies
            visible: pack.count > 0
            anchors { right: parent.right; top: parent.top; margins: -10 }
            height: 50
            markup: Rich.number(pack.shownCount)
            SequentialAnimation {
                id: grow
                NumberAnimation {
                    target: copies
                    property: "scale"
                    to: 1.5
                    duration: 200
                    easing.type: Easing.OutQuad
                }
                NumberAnimation {
                    target: copies
                    property: "scale"
                    to: 1
                    duration: 300
                    easing.type: Easing.InOutSine
                }
            }
        }
    }
}
