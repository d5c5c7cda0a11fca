import QtQuick
import Rome

// The list of all cards in a trade, for the player to confirm.
Popup {
    id: checkout

    property var cards: []  // records of StoreCard, whose `count` is the number to be traded
    property string pointsBefore  // the player's card points before and after the trade
    property string pointsAfter
    readonly property int rows: Math.ceil(cards.length / 5)

    w: Math.min(1200, width - 120)
    h: Math.min(280 + 356 * rows, height - 130)
    closable: false

    Tiles {
        anchors {
            horizontalCenter: parent.horizontalCenter
            horizontalCenterOffset: Style.rail / 2  // Tiles keeps the right edge free for its scroll bar
            top: parent.top
            bottom: points.top
            topMargin: 60
            bottomMargin: 16
        }
        width: Math.min(parent.width - 98, Math.max(1, checkout.cards.length) * 228 - 6)  // a short list is centred
        topMargin: 16
        tileWidth: 200
        tileHeight: 328
        model: checkout.cards
        delegate: Item {
            required property var modelData
            width: GridView.view.cellWidth
            height: GridView.view.cellHeight
            StoreCard {
                anchors.horizontalCenter: parent.horizontalCenter
                record: parent.modelData
            }
        }
    }
    Growth {
        id: points
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: bottomBtns.top
            bottomMargin: 24
        }
        sprite: "IcnCardPoints"
        size: 48
        now: checkout.pointsBefore
        next: checkout.pointsAfter
    }
    Row {
        id: bottomBtns
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 44
        }
        spacing: 20
        Button { objectName: "btnConfirm"; width: 280 }
        Button { objectName: "btnGoBack"; width: 280; face: Style.stone }
    }
}
