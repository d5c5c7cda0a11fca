import QtQuick
import Rome

// Goods between two stores, as the panels for wharf, import and export show them.
PanelFrame {
    w: 1820
    h: Math.min(980, maxHeight)
    title: "Trading"

    Scroll {
        anchors.fill: parent
        Row {
            spacing: 60
            SubSubPnlResourceTrade {
                width: 980
                goods: [
                    { sprite: "resource_icon_wood", text: "1.4K" },
                    { sprite: "resource_icon_fish", text: "320" },
                    { sprite: "resource_icon_wine", text: "840" },
                    { sprite: "resource_icon_bread", text: "95" },
                    { sprite: "resource_icon_pottery", text: "0" },
                    { sprite: "resource_icon_oil", text: "210" },
                    { sprite: "resource_icon_marble", text: "64" },
                    { sprite: "resource_icon_honey", text: "12" },
                    { sprite: "resource_icon_silk", text: "8" },
                    { sprite: "resource_icon_iron", text: "77" },
                    { sprite: "resource_icon_clay", text: "2K" }
                ]
                selectedIndex: 2
                leftStore: ({ name: "Forum", sprite: "building/65/10", stored: 1240, capacity: 2500 })
                rightStore: ({ name: "Wharves", sprite: "building/230/5", stored: 840, capacity: 2000 })
                maxBuy: 840
                maxSell: 1160
                value: 400
                buttonText: "Sell 400"
                price: "+1.72K"
            }
            Column {
                spacing: 40
                SubSubPnlResourceTrade {
                    width: 680
                    height: 200
                    refusal: "Nobody has chosen what this wharf keeps."
                }
                Button { text: "Sent"; sent: true; enabled: false }
                TradeStore {
                    record: ({ name: "Capital", sprite: "places/city_3", stored: 400 })
                    change: -30
                    unitsInCargo: 10
                }
            }
        }
    }
}
