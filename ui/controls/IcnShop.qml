import QtQuick
import Rome

// The way to the shop. During a sale it is of gold, and from time to time a light runs over it.
Medal {
    id: shop

    property bool sale

    size: 76
    sprite: sale ? "icnShopSale" : "IcnShop"
    face: sale ? "#d9a93c" : Style.tyrian

    Loader {
        anchors.fill: parent
        active: shop.sale
        sourceComponent: Item {
            Item {  // only within the medal
                id: disc
                anchors { fill: parent; margins: 5 }
                clip: true
                Rectangle {
                    id: glimmer
                    width: 16; height: disc.height * 1.6
                    y: -disc.height * 0.3
                    x: light.way * (disc.width - 12)
                    rotation: 24
                    opacity: 0.9 * Math.sin(Math.PI * light.way)
                    gradient: Gradient {
                        orientation: Gradient.Horizontal
                        GradientStop { position: 0; color: "#00ffffff" }
                        GradientStop { position: 0.5; color: "#c0ffffff" }
                        GradientStop { position: 1; color: "#00ffffff" }
                    }
                }
            }
            Timer {  // each step draws the whole window
                id: light
                property int step
                readonly property real way: step / 18
                repeat: true
                running: Style.awake
                interval: step ? 50 : 10000
                onTriggered: step = (step + 1) % 19
            }
        }
    }
}
