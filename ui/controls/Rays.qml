import QtQuick

// Rays of light behind something valuable. They turn once a minute.
// Each step redraws the window, so there are only ten a second.
Icon {
    id: rays
    property int spin: 1  // -1 = counterclockwise, 0 = not at all

    sprite: "Ornaments/rays"
    soft: true
    Timer {
        interval: 100
        repeat: true
        running: rays.spin && rays.visible && Qt.application.state === Qt.ApplicationActive
        onTriggered: rays.rotation = (rays.rotation + 0.6 * rays.spin + 360) % 360
    }
}
