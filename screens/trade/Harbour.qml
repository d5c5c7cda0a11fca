import QtQuick
import Rome

// A berth with its ship, which is either ready or small and far out at sea.
Rectangle {
    id: harbour

    property bool hasShip: true
    property bool isAway
    property bool isGrey  // not available yet

    clip: true
    border { width: 2; color: Style.bronze }
    gradient: Gradient {
        GradientStop { position: 0; color: harbour.isGrey ? "#a9b5b3" : "#86c5c4" }
        GradientStop { position: 0.35; color: harbour.isGrey ? "#8e9d9c" : "#4c9fa8" }
        GradientStop { position: 1; color: harbour.isGrey ? "#74858a" : "#2f7c8a" }
    }
    // Waves: every third one is far out, near the top. The remainders make lengths and distances irregular.
    Repeater {
        model: Math.max(0, Math.ceil(harbour.width / 34))
        Rectangle {
            required property int index
            width: 14 + index * 7 % 12
            height: 2
            radius: 1
            color: "#fff"
            opacity: 0.32
            x: index * 34 + index * 13 % 17
            y: harbour.height * (index % 3 ? 0.72 + index * 37 % 22 / 100 : 0.1 + index * 37 % 14 / 100)
        }
    }
    Icon {
        sprite: harbour.hasShip ? "imgBoat" : ""
        tint: Style.ivory
        size: harbour.isAway ? 54 : 112
        x: (harbour.isAway ? 0.82 : 0.5) * (harbour.width - width)
        y: (harbour.isAway ? 0.12 : 0.5) * (harbour.height - height)
    }
}
