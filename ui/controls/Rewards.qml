import QtQuick
import Rome

// Prizes in one row. `prizes`: [{ sprite, name, count }]. Small ones have the amount beside the picture, large ones
// have rays behind them.
Row {
    id: rewards

    property var prizes: []
    property bool isLarge

    spacing: isLarge ? 28 : 22
    scale: Style.scaleToFit(implicitWidth, width)  // shrinks if it is given too small a width
    transformOrigin: Item.Left

    Repeater {
        model: rewards.prizes.length
        Loader {
            required property int index
            readonly property var record: rewards.prizes[index] ?? {}
            sourceComponent: rewards.isLarge ? large : small
        }
    }

    Component {
        id: small
        Item {
            id: smallPrize
            readonly property var record: parent?.record ?? {}
            width: pictureAndAmount.width
            height: 52
            Amount {
                id: pictureAndAmount
                height: parent.height
                sprite: smallPrize.record.sprite ?? ""
                size: 48
                markup: smallPrize.record.count ?? ""
                textSize: Style.body
            }
            Hint { text: smallPrize.record.name ?? "" }
        }
    }
    Component {
        id: large
        Item {
            id: largePrize
            readonly property var record: parent?.record ?? {}
            width: 210
            height: 276
            Rays { anchors.horizontalCenter: parent.horizontalCenter; spin: 0; size: 216 }
            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 38
                sprite: largePrize.record.sprite ?? ""
                size: 140
            }
            Tag {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 166
                height: 46
                markup: largePrize.record.count ?? ""
                textColour: Style.gold
            }
            Strong {
                y: 220
                width: parent.width
                height: 56
                markup: largePrize.record.name ?? ""
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                fontSizeMode: Text.Fit
                lineHeight: 0.9
                font.pixelSize: Style.body
            }
        }
    }
}
