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
                    property real progress
                    width: 16
                    height: disc.height * 1.6
                    y: -disc.height * 0.3
                    x: progress * (disc.width - 12)
                    rotation: 24
                    opacity: 0.9 * Math.sin(Math.PI * progress)
                    SequentialAnimation on progress {
                        running: Style.hasRecentInput
                        loops: Animation.Infinite
                        NumberAnimation { from: 0; to: 1; duration: 900 }
                        PauseAnimation { duration: 10000 }
                    }
                    gradient: Gradient {
                        orientation: Gradient.Horizontal
                        GradientStop { position: 0; color: "#00ffffff" }
                        GradientStop { position: 0.5; color: "#c0ffffff" }
                        GradientStop { position: 1; color: "#00ffffff" }
                    }
                }
            }
        }
    }
}
