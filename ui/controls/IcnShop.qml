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
                    x: -60
                    rotation: 24
                    opacity: 0
                    gradient: Gradient {
                        orientation: Gradient.Horizontal
                        GradientStop { position: 0; color: "#00ffffff" }
                        GradientStop { position: 0.5; color: "#c0ffffff" }
                        GradientStop { position: 1; color: "#00ffffff" }
                    }
                }
            }
            SequentialAnimation {
                running: true
                loops: Animation.Infinite
                PauseAnimation { duration: 5000 }
                ParallelAnimation {
                    NumberAnimation { target: glimmer; property: "x"; from: 0; to: disc.width - 12; duration: 900; easing.type: Easing.InOutSine }
                    SequentialAnimation {
                        NumberAnimation { target: glimmer; property: "opacity"; to: 0.9; duration: 300 }
                        PauseAnimation { duration: 300 }
                        NumberAnimation { target: glimmer; property: "opacity"; to: 0; duration: 300 }
                    }
                }
            }
        }
    }
}
