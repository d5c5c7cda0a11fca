import QtQuick
import Rome

// A game card with picture, name, effect and duration. `size` is its width. The frame shows how rare it is. The card
// turns over when `faceDown` changes.
Tappable {
    id: card

    property real size: 174
    property string sprite
    property string commodity  // sprite of its goods, in the corner of the picture
    property string name
    property string effect  // "+25 %"
    property string time  // "8 h"
    property string note  // a sentence, or the time that is left
    property int count: -2  // 0 = the player has none; negative (kNoCount in ui/CardRow.h) = shows no number
    property string cost  // in card points
    property int tier: 1  // rarity, 1 to 8
    property string reason  // the reason why the card is locked
    property bool faceDown
    property string back  // picture of the back: "Av" (available), "UnAv" (locked); empty: that of the tier
    property string message  // on a ribbon across the card's lower edge
    property bool chosen
    property int turnTime: 500  // milliseconds

    readonly property int drawnTier: Math.max(1, Math.min(8, tier))  // the sprites call it "Lvl"
    readonly property int drawnWidth: 174  // width to which all lengths below refer
    // Converts a length. Scaling the whole card instead would blur edges and letters.
    function px(length) { return Math.round(length * width / drawnWidth) }
    property real turnAngle: faceDown ? 180 : 0
    readonly property bool showsBack: turnAngle > 90
    Behavior on turnAngle { NumberAnimation { duration: card.turnTime; easing.type: Easing.InOutQuad } }

    implicitWidth: size
    implicitHeight: size / Style.cardRatio
    enabled: false  // most cards are only pictures
    transform: ButtonScale { button: card }

    readonly property bool hasEffectOrTime: effect || time  // then the card's foot shows them, otherwise the note

    component Words: Strong {  // a text that shrinks to fit into its field
        property real textSize: 22
        font.pixelSize: card.px(textSize)
        lineHeight: 0.9
        wrapMode: Text.WordWrap
        fontSizeMode: Text.Fit
        horizontalAlignment: Text.AlignHCenter
    }

    background: Item {
        transform: turning
        Shadow { opacity: card.count ? 0.6 : 0 }
        Rectangle {  // a glow around the chosen card
            visible: card.chosen
            anchors { fill: parent; margins: card.px(-5) }
            radius: card.px(18)
            color: "#fff3c4"
            border { width: 2; color: Style.bronzeDark }
        }
        Loader {
            active: card.showsBack
            sourceComponent: Icon {
                width: card.width
                height: card.height
                size: height
                mirror: true  // since the turned card is seen from behind
                sprite: "CardElementsSheet/cardBack" + (card.back || "Lvl" + card.drawnTier)
            }
        }
        Icon {
            anchors.fill: parent
            size: height
            visible: !card.showsBack
            opacity: card.count ? 1 : Style.pale
            sprite: "CardElementsSheet/cardLvl" + card.drawnTier
        }
        FocusRing { shown: card.visualFocus; radius: card.px(14) + gap }
    }
    Rotation {
        id: turning
        origin { x: card.width / 2; y: card.height / 2 }
        axis { x: 0; y: 1; z: 0 }
        angle: card.turnAngle
    }

    contentItem: Item {
        visible: !card.showsBack
        opacity: card.count ? 1 : Style.pale
        transform: turning

        Icon {
            x: card.px(32)
            y: card.px(33)
            size: card.px(110)
            sprite: card.sprite
            opacity: card.reason ? Style.pale : 1
        }
        Loader {
            active: card.commodity && !card.reason
            x: card.px(106)
            y: card.px(96)
            sourceComponent: Rectangle {
                width: card.px(50)
                height: width
                radius: width / 2
                color: Style.paper
                border { width: 2; color: Style.bronzeDark }
                Icon { anchors.centerIn: parent; sprite: card.commodity; size: card.px(38) }
            }
        }
        Words {
            x: card.px(21)
            y: card.px(155)
            width: card.px(132)
            height: card.px(card.note && card.hasEffectOrTime ? 31 : 57)
            markup: card.name
        }
        Loader {
            active: card.hasEffectOrTime && card.note
            x: card.px(17)
            y: card.px(185)
            width: card.px(140)
            height: card.px(27)
            sourceComponent: Words {
                markup: card.note
                textSize: 19
                color: Style.inkSoft
                font.weight: Font.Normal
            }
        }
        Row {
            anchors {
                horizontalCenter: parent.horizontalCenter
                verticalCenter: parent.top
                verticalCenterOffset: card.px(232.5)
            }
            scale: Style.scaleToFit(implicitWidth, card.px(138))
            spacing: card.px(8)
            Strong {
                markup: card.effect
                visible: markup
                color: "#ffe9ad"
                font.pixelSize: card.px(25)
                anchors.verticalCenter: parent.verticalCenter
            }
            Rectangle {
                visible: card.effect && card.time
                width: Style.hair
                height: card.px(22)
                color: Style.gold
                opacity: 0.5
                anchors.verticalCenter: parent.verticalCenter
            }
            Label {
                markup: card.hasEffectOrTime ? card.time : card.note
                visible: markup
                color: Style.ivory
                font.pixelSize: card.px(22)
                anchors.verticalCenter: parent.verticalCenter
            }
        }
        Loader {  // a band across locked cards
            active: card.reason
            x: card.px(3)
            y: card.px(56)
            sourceComponent: Rectangle {
                width: card.px(168)
                height: card.px(84)
                color: Style.plaque
                border { width: 2; color: Style.gold }
                Icon {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: card.px(7)
                    sprite: "icnLock"
                    tint: Style.gold
                    size: card.px(28)
                }
                Words {
                    x: card.px(8)
                    y: card.px(35)
                    width: card.px(152)
                    height: card.px(45)
                    markup: card.reason
                    textSize: 20
                    color: Style.ivory
                }
            }
        }
        Loader {
            active: card.cost
            x: card.px(-8)
            y: card.px(-12)
            sourceComponent: Tag {
                height: card.px(42)
                face: Style.tyrian
                sprite: "IcnCardPoints"
                markup: card.cost
            }
        }
        Loader {
            active: card.count > 0
            anchors { right: parent.right; rightMargin: card.px(-10) }
            y: card.px(-12)
            sourceComponent: Tag { height: card.px(46); markup: card.count; textColour: "#ffe9ad" }
        }
        Loader {
            active: card.message
            anchors {
                horizontalCenter: parent.horizontalCenter
                verticalCenter: parent.bottom
                verticalCenterOffset: card.px(4)
            }
            sourceComponent: Tag {
                width: Math.min(card.px(188), implicitWidth)
                height: card.px(36)
                radius: 4
                face: Style.laurel
                markup: card.message
            }
        }
    }
}
