import QtQuick
import Rome

// Controls for choices and their prices.
PanelFrame {
    w: 1820
    h: 980
    title: "Choosing and paying"

    Row {
        spacing: 50
        Column {
            width: 620
            spacing: 40
            Grid {
                columns: 2
                spacing: 16
                PriceButton { text: "Claim"; amount: "500"; sprite: "resource_icon_coin" }
                PriceButton {
                    text: "Build"
                    amount: "12"
                    sprite: "resource_icon_wood"
                    face: Style.laurel
                }
                PriceButton {
                    text: "Claim"
                    amount: "9,500"
                    sprite: "resource_icon_coin"
                    isTooExpensive: true
                    reason: "9,000 coins are missing"
                }
                PriceButton {
                    text: "Claim"
                    amount: "500"
                    sprite: "resource_icon_coin"
                    reason: "Your rank is too low"
                }
                PriceButton {
                    text: "Claim"
                    amount: "500"
                    sprite: "resource_icon_coin"
                    sent: true
                }
                PriceButton { text: "Take part"; face: Style.laurel }
                PriceButton {
                    text: "Raze"
                    amount: "3"
                    sprite: "IcnImperialPoints"
                    face: Style.clay
                }
                PriceButton {
                    text: "Move"
                    amount: "30"
                    sprite: "IcnRelocationPoints"
                    face: Style.stone
                }
            }
            Row {
                spacing: 14
                GoodsTile { sprite: "resource_icon_wine"; amount: "120" }
                GoodsTile {
                    sprite: "resource_icon_wheat"
                    amount: "80/100"
                    supply: "short"
                    fill: 0.8
                }
                GoodsTile {
                    sprite: "resource_icon_wood"
                    amount: "100/100"
                    supply: "enough"
                    fill: 1
                }
                GoodsTile { sprite: "resource_icon_silk"; amount: "12"; chosen: true }
            }
            Row {
                spacing: 14
                GoodsTile { sprite: "resource_icon_salt"; amount: "44"; isSmall: true }
                GoodsTile {
                    sprite: "resource_icon_honey"
                    amount: "7"
                    isSmall: true
                    chosen: true
                }
            }
        }
        Column {
            width: 1060
            spacing: 44
            Row {
                spacing: 26
                BehaviourCard {
                    sprite: "CardsSheet/Tax_Boost"
                    name: "Golden Harvest"
                    effect: "+25 %"
                    time: "8 h"
                    count: 3
                    tier: 3
                }
                BehaviourCard {
                    sprite: "CardsSheet/Research_Complete"
                    name: "Archimedes"
                    effect: "Instant"
                    count: 1
                    tier: 5
                    cost: "40"
                    chosen: true
                }
                BehaviourCard {
                    sprite: "CardsSheet/Army_Speed_Boost"
                    name: "Winged Sandals"
                    effect: "+50 %"
                    time: "4 h"
                    count: 0
                    tier: 2
                }
                BehaviourCard {
                    sprite: "CardsSheet/Instant3"
                    commodity: "resource_icon_wine"
                    name: "Merchants of Alexandria"
                    effect: "+120"
                    count: 2
                    tier: 7
                    reason: "From rank 12"
                }
                BehaviourCard { tier: 4; faceDown: true; message: "Tap to turn" }
            }
            Sheet {
                width: parent.width
                height: 470
                Tiles {  // columns fill the width; only the visible part of a long list is created
                    id: cards
                    anchors { fill: parent; leftMargin: 18 }
                    topMargin: 22
                    tileWidth: 130
                    tileHeight: 202
                    model: 400
                    delegate: Item {
                        id: cell
                        required property int index
                        width: cards.cellWidth
                        height: cards.cellHeight
                        BehaviourCard {
                            size: 130
                            sprite: "CardsSheet/Tax_Boost"
                            name: "Golden Harvest"
                            note: "2h 14m"
                            count: cell.index + 1
                            tier: 1 + cell.index % 8
                            chosen: cell.index === cards.selectedIndex
                            enabled: true
                            onClicked: { cards.selectedIndex = cell.index; cards.tap(cell.index) }
                        }
                    }
                }
            }
        }
    }
}
