import QtQuick
import Rome

// Controls for gifts, purchases and the player's cities.
PanelFrame {
    w: 1820
    h: Math.min(980, maxHeight)
    title: "Gifts and cities"

    Scroll {
        anchors.fill: parent
        spacing: 26
        Row {
            spacing: 40
            Rewards {
                isLarge: true
                prizes: [
                    { sprite: "cardPackBlue", count: "2", name: "Merchant's packs" },
                    { sprite: "CardsSheet/Tax_Boost", count: "1", name: "Golden Harvest" },
                    { sprite: "forum-pillar_statue_A_Gold", name: "Topper" },
                    { sprite: "vevovo_small_pile", count: "40", name: "Aurei" }
                ]
            }
            Rewards {
                anchors.verticalCenter: parent.verticalCenter
                prizes: [
                    { sprite: "resource_icon_wine", count: "200" },
                    { sprite: "IcnCardPoints", count: "40" },
                    { sprite: "resource_icon_coin", count: "12.5K", name: "Denarii" }
                ]
            }
        }
        Row {
            spacing: 40
            CardPackButtonObject {
                name: "Merchant's pack"
                price: "30"
                count: 3
                hint: "Five cards"
            }
            CardPackButtonObject {
                name: "General's pack"
                price: "60"
                sprite: "cardPackAngleRed"
                glow: "#aa2a34"
                isTooExpensive: true
            }
            CardPackButtonObject {
                name: "Emperor's pack"
                sprite: "cardPackAnglePurple"
                glow: "#74269b"
                count: 1240
            }
            Column {
                width: 900
                spacing: 24
                AlbumFlow {
                    width: parent.width
                    size: 200
                    selectedIndex: 2
                    items: [
                        { sprite: "resource_icon_wine", text: "Wine" },
                        { sprite: "resource_icon_silk", text: "Silk" },
                        { sprite: "resource_icon_amber", text: "Amber" },
                        { sprite: "resource_icon_gold", text: "Gold" },
                        { sprite: "resource_icon_honey", text: "Honey" },
                        { sprite: "resource_icon_salt", text: "Salt" }
                    ]
                }
            }
        }
        Row {
            spacing: 24
            CitySelectorItem { number: 1; focused: true }
            CitySelectorItem { number: 2; sprite: "places/city_3"; name: "Ostia" }
            CitySelectorItem { number: 3; isLost: true }
            CitySelectorItem { number: 4; isUnfounded: true; bubble: "!" }
        }
    }
}
