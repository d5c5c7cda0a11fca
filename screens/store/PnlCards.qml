import QtQuick
import Rome

// The player's collection: categories at the left, cards in the middle, further actions at the foot.
PanelFrame {
    id: panel

    property bool showsCardsInPlay  // instead of the collection
    property bool isTrading  // the panel for trading is open at the right
    property int category  // index of the chosen one in `categories`
    property var categories: []  // [{ name, sprite, count, hint }]; the first stands for all cards
    signal chosen(int index)

    w: Math.min(1820, maxWidth)
    h: Math.min(980, maxHeight)

    component Category: Tappable {
        id: tile
        required property int index
        readonly property var record: panel.categories[index] ?? {}
        readonly property bool isEmpty: !record.count

        worksAfterWorldEnd: true
        transform: ButtonScale { button: tile }
        onClicked: panel.chosen(index)
        background: TileGround { tile: tile; chosen: panel.category === tile.index }
        contentItem: Item {
            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 12
                size: Math.min(50, tile.height - 54)
                sprite: tile.record.sprite ?? ""
                tint: tile.isEmpty ? Style.inkDisabled : Style.tyrian
                opacity: tile.isEmpty ? Style.pale : 1
            }
            Strong {
                x: 6
                width: parent.width - 12
                anchors { bottom: parent.bottom; bottomMargin: 7 }
                horizontalAlignment: Text.AlignHCenter
                markup: tile.record.name ?? ""
                color: tile.isEmpty ? Style.inkSoft : Style.ink
                font.pixelSize: Style.tiny
                fontSizeMode: Text.HorizontalFit
            }
            Strong {
                anchors { right: parent.right; rightMargin: 10; top: parent.top; topMargin: 5 }
                visible: !tile.isEmpty
                markup: tile.record.count ?? ""
                color: Style.inkSoft
                font.pixelSize: Style.tiny
            }
        }
        hint: tile.record.hint ?? ""
    }

    Item { objectName: "subPnlCardsInPlay"; anchors.fill: parent; visible: panel.showsCardsInPlay }
    Scroll {
        id: categories
        objectName: "CategoriesPanel"
        visible: !panel.showsCardsInPlay
        x: -6
        width: 346
        height: parent.height
        Flow {
            width: 324
            padding: 6  // room for the ring around the chosen tile
            spacing: 10
            Repeater {
                model: panel.categories.length
                Category {
                    width: index ? 151 : 312
                    height: Math.max(96, (categories.height - 72) / 7)  // seven rows with six gaps
                }
            }
        }
    }
    Item {
        id: view
        objectName: "subPnlViewCards"
        visible: !panel.showsCardsInPlay
        anchors {
            left: categories.right
            leftMargin: 12
            right: panel.isTrading ? trade.left : parent.right
            rightMargin: panel.isTrading ? 18 : 0
            top: parent.top
            bottom: parent.bottom
        }

        Strong {
            objectName: "txtCategory"
            height: Style.touch
            color: Style.tyrian
            font.pixelSize: Style.heading
        }
        Row {
            anchors.right: parent.right
            spacing: 24
            Segments { objectName: "filterButtons" }
            Choice { objectName: "sorting"; width: panel.isTrading ? 240 : 300 }
        }
        Tiles {
            objectName: "ScrollGrid"
            anchors { fill: parent; topMargin: Style.touch + 4; bottomMargin: foot.height + 16 }
            topMargin: 16  // room for the counts above the cards
            tileWidth: 200
            tileHeight: 328
            emptySprite: "IcnCards"
            delegate: Item {
                id: cell
                required property int index
                required property var modelData
                width: GridView.view.cellWidth
                height: GridView.view.cellHeight
                StoreCard {
                    anchors.horizontalCenter: parent.horizontalCenter
                    record: cell.modelData
                    enabled: true
                    onClicked: cell.GridView.view.tap(cell.index)
                }
            }
        }
        Item {
            id: foot
            objectName: "bottomButtons"
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            height: buttons.height * buttons.scale
            Toggle {
                id: onlyHeld
                objectName: "tglHideDisabled"
                visible: !panel.isTrading
                anchors.bottom: parent.bottom
            }
            Grid {
                id: buttons
                readonly property real freeWidth: parent.width - (onlyHeld.visible ? onlyHeld.width + 24 : 0)
                readonly property real widthInOneRow: Array.from(children).reduce(
                    (sum, button) => sum + (button.visible ? button.implicitWidth + Style.gap : 0), 0
                )
                // Two rows if one would shrink by more than a fifth, as with long translations and on phones.
                columns: freeWidth < 0.8 * widthInOneRow ? 2 : 4
                anchors { right: parent.right; bottom: parent.bottom }
                scale: Style.scaleToFit(implicitWidth, freeWidth)
                transformOrigin: Item.BottomRight
                spacing: Style.gap
                horizontalItemAlignment: Grid.AlignRight
                Button {
                    objectName: "btnCardsInPlay"
                    visible: !panel.isTrading
                    face: Style.stone
                }
                Button { objectName: "btnSellMode"; visible: !panel.isTrading; face: Style.stone }
                Button { objectName: "btnBuyMode"; visible: !panel.isTrading; face: Style.stone }
                Button { objectName: "btnShop"; visible: !panel.isTrading; sprite: "IcnShop" }
                Button { objectName: "btnCheckout"; visible: panel.isTrading; face: Style.laurel }
            }
        }
    }
    Item {
        id: trade
        objectName: "CardTradePanel"
        visible: panel.isTrading
        anchors { right: parent.right; top: parent.top; bottom: parent.bottom }
        width: 380
    }
    Item { objectName: "CheckoutPanel"; z: 2; anchors.fill: parent; visible: panel.isTrading }
}
