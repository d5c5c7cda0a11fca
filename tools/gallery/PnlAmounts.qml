import QtQuick
import Rome

// Controls for amounts in their states: steppers, sliders, pagers and figures.
PanelFrame {
    w: 1820
    h: Math.min(980, maxHeight)
    title: "Amounts and choices"

    Scroll {
        anchors.fill: parent
        Row {
            spacing: 60
            Column {
                width: 800
                spacing: 26
                TradeSliderControl {
                    width: parent.width
                    maxSell: 500
                    value: 120
                    sprite: "resource_icon_wine"
                }
                TradeSliderControl {
                    width: parent.width
                    maxSell: 300
                    maxBuy: 40
                    value: -12
                    buyText: "Buy"
                    sellText: "Sell"
                }
                TradeSliderControl {
                    width: parent.width
                    step: 10
                    inPercent: true
                    value: 0
                    marks: 3
                }
                Row {
                    spacing: 40
                    TradeSliderControl { width: 380; maxSell: 3; value: 1 }
                    TradeSliderControl { width: 380; maxSell: 0 }
                }
                LimitStepper { value: 30; to: 250; jumps: [10, 100]; clearText: "Clear" }
                Row {
                    spacing: 50
                    DigitStepper { value: 120 }
                    NameStepper {
                        anchors.verticalCenter: parent.verticalCenter
                        options: [
                            { text: "Boar", sprite: "Legion Icons-icnBoar" },
                            { text: "Lion", sprite: "Legion Icons-icnLion" }
                        ]
                        selectedIndex: 1
                    }
                }
            }
            Column {
                width: 820
                spacing: 28
                Row {
                    spacing: 60
                    LimitStepper { value: 3; to: 12 }
                    LimitStepper { value: 0; to: 0 }
                    LimitStepper { value: 4; showsLimit: false }
                }
                Pager { first: 20; count: 118; ownIndex: 33 }
                Row {
                    spacing: 40
                    Pager { count: 118; hasEndButtons: false }
                    Pager { first: 10; count: 47; usesDots: true; hasEndButtons: false }
                }
                Facts {
                    width: parent.width
                    lines: [
                        { sprite: "IcnGods", name: "House", value: "Mars", god: 4, link: true },
                        { sprite: "IcnAlliance", name: "Alliance", value: "Sons of the Wolf", link: true },
                        { sprite: "IcnCity", name: "Suburbs", value: "3", next: "4" },
                        { sprite: "IcnSenate", name: "Senate", value: "None", isBad: true },
                        { sprite: "IcnProduction", name: "Makes", note: "Wine", value: "120 / h", next: "144 / h" },
                        { note: "Honey", value: "12 / h" },
                        { sprite: "IcnServices", name: "Needs", note: "A road", isBad: true }
                    ]
                }
                NamedFigures {
                    items: [
                        { sprite: "IcnGlory", value: "12,480", name: "Glory", hint: "Of the whole city" },
                        { value: "24", name: "Members" },
                        { value: "3rd", name: "Place" }
                    ]
                }
                NamedFigures {
                    centred: true
                    items: [{ value: "7", name: "Cities" }, { value: "412", name: "Legionaries" }]
                }
            }
            Pager { upright: true; first: 10; count: 25; ownIndex: 3 }
        }
    }
}
