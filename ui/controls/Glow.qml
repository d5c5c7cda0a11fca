import QtQuick
import Rome

// A light on something that is due. It pulses every eleven seconds; in between nothing moves, so nothing is redrawn.
Rectangle {
    id: glow
    property real restOpacity  // opacity between the pulses
    property real peakOpacity: 0.8
    color: "#fff6da"
    SequentialAnimation on opacity {
        running: glow.visible && Style.hasRecentInput
        loops: Animation.Infinite
        NumberAnimation {
            from: glow.restOpacity
            to: glow.peakOpacity
            duration: 600
            easing.type: Easing.InOutSine
        }
        NumberAnimation { to: glow.restOpacity; duration: 600; easing.type: Easing.InOutSine }
        PauseAnimation { duration: 10000 }
    }
}
