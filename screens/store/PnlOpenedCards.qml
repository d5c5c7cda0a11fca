import QtQuick
import Rome

// The cards of opened packs. They lie face down on cloth and turn over one after another, the rarest first.
PanelFrame {
    id: panel

    property var cards: []  // from common to rare
    property int numFaceDown  // number of cards that still lie face down
    property bool isOpeningMore  // the request to open more packs awaits its answer

    readonly property int lowestRareTier: 7  // the highest tier is 8
    readonly property int cardsPerRow: 5
    readonly property bool fitsInOneRow: cards.length <= cardsPerRow
    readonly property real cardSize: Math.min(fitsInOneRow ? 250 : 206, (w - 310) / cardsPerRow)

    w: Math.min(1560, maxWidth)
    h: fitsInOneRow ? 720 : Math.min(970, maxHeight)

    Timer {  // a pause before the first card turns over
        running: panel.numFaceDown > 0 && panel.numFaceDown === panel.cards.length
        interval: 1000
        onTriggered: --panel.numFaceDown
    }
    Timer {  // turns over the others
        running: panel.numFaceDown > 0 && panel.numFaceDown < panel.cards.length
        repeat: true
        interval: 500
        onTriggered: --panel.numFaceDown
    }

    Rectangle {
        anchors.fill: parent
        radius: 6
        gradient: Gradient {
            GradientStop { position: 0; color: "#4b1736" }
            GradientStop { position: 0.5; color: "#6a2450" }
            GradientStop { position: 1; color: "#3a1029" }
        }
        border { width: 3; color: Style.bronze }
        GoldLine { radius: 3 }

        Scroll {  // on a phone it scrolls to the card that turns over next
            id: scroll
            readonly property Item nextToTurn: cardItems.itemAt(Math.max(0, panel.numFaceDown - 1))
            readonly property real centredY: nextToTurn ? grid.y + nextToTurn.y + (nextToTurn.height - height) / 2 : 0
            contentY: Math.max(0, Math.min(contentHeight - height, centredY))
            Behavior on contentY { NumberAnimation { duration: 400; easing.type: Easing.InOutQuad } }
            objectName: "Scroll View"
            anchors { fill: parent; margins: 12; rightMargin: 4; bottomMargin: Style.touch + 36 }
            Item {
                width: parent.width
                height: Math.max(scroll.height, grid.height + 40)
                Grid {
                    id: grid
                    // In the middle of the cloth: the scroll bar moves the middle of `parent` 7 to the left
                    anchors { centerIn: parent; horizontalCenterOffset: 7 }
                    columns: panel.cardsPerRow
                    columnSpacing: 44
                    rowSpacing: 30
                    Repeater {
                        id: cardItems
                        model: panel.cards
                        Item {
                            id: cardItem
                            required property int index
                            required property var modelData
                            readonly property bool isFaceUp: index >= panel.numFaceDown
                            readonly property bool isRare: modelData.tier >= panel.lowestRareTier
                            width: panel.cardSize
                            height: card.height
                            z: isRare ? -1 : 0  // rays stay behind the neighbours
                            Rays {
                                anchors.centerIn: parent
                                spin: 0
                                size: 2.3 * panel.cardSize
                                sprite: cardItem.isRare ? "Ornaments/rays" : ""
                                opacity: cardItem.isFaceUp ? 1 : 0
                                Behavior on opacity { NumberAnimation { duration: 800 } }
                            }
                            StoreCard {
                                id: card
                                size: panel.cardSize
                                faceDown: !cardItem.isFaceUp
                                record: cardItem.modelData
                            }
                        }
                    }
                }
            }
        }
    }
    Row {
        objectName: "bottomButtons"
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 26
        }
        spacing: 16
        opacity: panel.numFaceDown ? 0 : 1
        Behavior on opacity { NumberAnimation { duration: Style.quick } }
        enabled: !panel.numFaceDown && !panel.isOpeningMore
        Button { objectName: "btnOpenOneMore"; face: Style.laurel }
        Button { objectName: "btnOpenThreeMore"; face: Style.stone }
        Button { objectName: "btnOpenTenMore"; face: Style.stone }
    }
}
