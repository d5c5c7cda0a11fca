import QtQuick
import Rome

// The button to the shop. During a sale it is golden and flashes from time to time.
Medal {
    id: shop

    property bool sale

    sprite: sale ? "icnShopSale" : "IcnShop"
    face: sale ? "#d9a93c" : Style.tyrian

    Loader {
        anchors.fill: parent
        active: shop.sale
        sourceComponent: Item {
            Item {  // clips the flash
                id: disc
                anchors { fill: parent; margins: 5 }
                clip: true
                Rectangle {
                    width: 16
                    height: disc.height * 1.6
                    y: -disc.height * 0.3
                    x: flashTimer.progress * (disc.width - 12)
                    rotation: 24
                    opacity: 0.9 * Math.sin(Math.PI * flashTimer.progress)
                    gradient: Gradient {
                        orientation: Gradient.Horizontal
                        GradientStop { position: 0; color: "#00ffffff" }
                        GradientStop { position: 0.5; color: "#c0ffffff" }
                        GradientStop { position: 1; color: "#00ffffff" }
                    }
                }
            }
            Timer {  // few steps, since each redraws the whole window
                id: flashTimer
                readonly property int lastStep: 18
                property int step
                readonly property real progress: step / lastStep
                repeat: true
                running: Style.hasRecentInput
                interval: step ? 50 : 10000
                onTriggered: step = (step + 1) % (lastStep + 1)
            }
        }
    }
}
