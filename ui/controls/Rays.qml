import QtQuick
import Rome

// Rays of light behind what is worth it. They turn once a minute, in small steps: each draws the whole window.
Icon {
    id: rays
    property int turn: 1  // -1: against the clock

    sprite: "Ornaments/rays"
    Timer {
        interval: 100; repeat: true
        // Without any graphics interface a painter draws, and that one falls over large pictures that turn.
        running: rays.visible && Qt.application.state === Qt.ApplicationActive && rays.GraphicsInfo.api !== GraphicsInfo.Software
        onTriggered: rays.rotation = (rays.rotation + 0.6 * rays.turn + 360) % 360
    }
}
