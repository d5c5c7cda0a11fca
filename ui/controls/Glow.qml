import QtQuick
import Rome

// A light on something that is due. It pulses every eleven seconds.
Rectangle {
    id: glow
    property real restOpacity  // opacity between the pulses
    property real peakOpacity: 0.8
    color: "#fff6da"
    Pulse on opacity {
        running: glow.visible && Style.hasRecentInput
        rest: glow.restOpacity
        peak: glow.peakOpacity
        pause: 10000
    }
}
