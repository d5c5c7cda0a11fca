import QtQuick
import Rome

// The emblem turns while the player waits.
Item {
    id: spinner

    property bool running: true
    property real size: 80

    width: size; height: size
    Plate { anchors.fill: parent; radius: width / 2; rim: Math.max(2, spinner.size / 24); face: Style.tyrian }
    Icon {
        anchors.centerIn: parent
        sprite: "BannerIcon"
        size: Math.round(spinner.size * 0.72)
        RotationAnimator on rotation { running: spinner.running && spinner.visible; from: 0; to: -360; duration: 5000; loops: Animation.Infinite }
    }
}
