import QtQuick

// A turning emblem that shows waiting. Its parts exist only while it is visible, since almost every button has one.
Loader {
    id: spinner

    property bool running: true  // false: it stands still
    property real size: 80

    width: size
    height: size
    active: visible
    sourceComponent: Plate {
        radius: width / 2
        rim: Math.max(2, spinner.size / 24)
        Icon {
            anchors.centerIn: parent
            sprite: "BannerIcon"
            size: Math.round(spinner.size * 0.72)
            RotationAnimator on rotation {
                running: spinner.running
                from: 0
                to: -360
                duration: 5000
                loops: Animation.Infinite
            }
        }
    }
}
