import QtQuick
import Rome

// The panel beside the collection for buying cards or cashing them in: card points, the chosen card, and buttons for
// its amount.
Fader {
    id: trade

    property var card  // undefined = none is chosen
    property string description  // the card's effect, and the rank that it requires
    property bool holdsInput  // cards have been chosen for the trade, so a tap beside the panel doesn't close it

    anchors.fill: parent

    Sheet {
        anchors.fill: parent
        Column {
            id: head
            x: 20
            y: 16
            width: parent.width - 40
            spacing: 10
            Carved {
                objectName: "TxtHeading"
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                color: Style.tyrian
            }
            Well {
                width: parent.width
                height: 60
                Amount {
                    objectName: "txtCardPoints"
                    anchors.centerIn: parent
                    sprite: "IcnCardPoints"
                    size: 42
                    color: Style.gold
                }
            }
        }
        Item {
            id: middle
            anchors {
                left: parent.left
                right: parent.right
                top: head.bottom
                bottom: buttons.top
                margins: 22
            }
            readonly property bool isSmall: height < 300  // a phone
            StoreCard {
                visible: !!trade.card && !middle.isSmall
                anchors.horizontalCenter: parent.horizontalCenter
                size: Math.min(230, (middle.height - description.height - 24) * Style.cardRatio, middle.width - 30)
                record: trade.card
            }
            Centred {
                id: description
                objectName: "txtAbout"
                visible: !!trade.card && !middle.isSmall
                anchors.bottom: parent.bottom
                height: Math.min(implicitHeight, 130)
                fontSizeMode: Text.Fit
                markup: trade.description
                font.pixelSize: Style.small
            }
            Scroll {  // on a phone, in place of the card and its description
                visible: !!trade.card && middle.isSmall
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width + Style.rail  // the scroll bar stands beside the text
                height: Math.min(contentHeight, parent.height)
                Strong {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                    readonly property string effect: "<color=" + Style.inkSoft + ">" + (trade.card?.effect ?? "")
                        + "</color>"
                    markup: (trade.card?.name ?? "") + "<br>" + effect + "<br>" + trade.description
                }
            }
            Column {
                visible: !trade.card  // explains what to do here
                anchors.centerIn: parent
                width: parent.width
                spacing: 20
                Icon {
                    anchors.horizontalCenter: parent.horizontalCenter
                    sprite: "IcnCards"
                    tint: Style.bronze
                    size: 104
                }
                // Isn't centred: a picture at the beginning of a centred line would be misplaced.
                Paragraph { objectName: "TxtMessage"; color: Style.inkSoft }
            }
        }
        Column {
            id: buttons
            opacity: trade.card ? 1 : 0
            enabled: !!trade.card
            x: 20
            width: parent.width - 40
            anchors { bottom: parent.bottom; bottomMargin: 20 }
            spacing: Style.gap
            // Quick taps on the first two buttons add or remove several cards.
            PriceButton { objectName: "btnLeft"; width: parent.width; ignoresDoubleTap: false }
            Row {
                spacing: Style.gap
                Button {
                    objectName: "btnRight"
                    ignoresDoubleTap: false
                    width: (buttons.width - Style.gap) / 2
                    face: Style.stone
                }
                Button {
                    objectName: "btnAll"
                    width: (buttons.width - Style.gap) / 2
                    face: Style.stone
                }
            }
        }
    }
}
