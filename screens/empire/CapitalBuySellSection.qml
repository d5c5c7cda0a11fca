import QtQuick
import Rome

// A capital's stock of every commodity and its prices. Goods that the player can't buy are grey, with a lock that
// explains why.
Item {
    id: market

    property string tableHeading
    property string stockHint  // explains the picture above the stock
    property string buyHeading  // of the column
    property string sellHeading
    readonly property var columnWidths: [84, 108, 108]  // stock, and the prices to buy and to sell
    readonly property int outerMargin: 18  // to the right of the last column
    readonly property real scrollBarWidth: list.width - list.rowWidth

    Band {
        id: header
        width: parent.width
        height: 50
        Amount {
            objectName: "txtBuySellPrices"
            x: 18
            height: parent.height
            layoutDirection: Qt.RightToLeft
            sprite: "resource_icon_coin"
            size: 32
            markup: market.tableHeading
            color: Style.gold
            textSize: Style.body
        }
        StockAndPrices {
            anchors.rightMargin: market.scrollBarWidth
            colours: [Style.gold, Style.gold, Style.gold]
            texts: ["", market.buyHeading, market.sellHeading]
        }
        Icon {  // the heading of the first column, the stock
            anchors {
                right: parent.right
                rightMargin: market.scrollBarWidth + market.outerMargin + market.columnWidths[1]
                    + market.columnWidths[2]
                verticalCenter: parent.verticalCenter
            }
            sprite: "IcnCargo"
            tint: Style.gold
            size: 34
            Hint { text: market.stockHint }
        }
    }
    Rows {
        id: list
        objectName: "grid"
        anchors { fill: parent; topMargin: header.height }
        delegate: Tappable {
            id: ware
            required property int index
            required property var modelData
            width: list.rowWidth
            height: 62
            reasonInHint: modelData.reason ?? ""
            onClicked: Refusal.show(ware, modelData.reason)
            background: RowGround { row: ware; striped: ware.index % 2 }
            contentItem: Item {
                opacity: ware.modelData.reason ? Style.pale : 1
                Icon {
                    x: 16
                    anchors.verticalCenter: parent.verticalCenter
                    sprite: ware.modelData.sprite
                    size: 46
                }
                Icon {
                    x: 40
                    y: 30
                    sprite: ware.modelData.reason ? "icnLock" : ""
                    tint: Style.ink
                    size: 28
                }
                Strong {
                    x: 76
                    width: prices.x - x
                    height: parent.height
                    elide: Text.ElideRight
                    fontSizeMode: Text.HorizontalFit
                    markup: ware.modelData.name
                    font.pixelSize: Style.body
                }
                StockAndPrices {
                    id: prices
                    texts: [ware.modelData.cargoes, ware.modelData.buy || "–", ware.modelData.sell]
                }
            }
        }
    }

    component StockAndPrices: Row {
        id: figures
        property var texts
        property var colours: [Style.ink, Style.leaf, Style.tyrian]
        anchors.right: parent.right
        height: parent.height
        rightPadding: market.outerMargin
        Repeater {
            model: 3
            Strong {
                required property int index
                width: market.columnWidths[index]
                height: figures.height
                leftPadding: 12
                horizontalAlignment: Text.AlignRight
                fontSizeMode: Text.HorizontalFit
                markup: figures.texts[index]
                color: figures.colours[index]
                font { pixelSize: Style.body; weight: index ? Font.DemiBold : Font.Normal }
            }
        }
    }
}
