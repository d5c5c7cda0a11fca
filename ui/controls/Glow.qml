import QtQuick
import Rome

// A light on something that is due. It pulses once and then stays still, so that nothing is redrawn.
Rectangle {
    id: glow
    property real rest: 0  // opacity after the pulse
    property real then: 0.8
    color: "#fff6da"
    SequentialAnimation on opacity {
        running: glow.visible && Style.awake; loops: Animation.Infinite
        NumberAnimation { from: glow.rest; to: glow.then; duration: 600; easing.type: Easing.InOutSine }
        NumberAnimation { to: glow.rest; duration: 600; easing.type: Easing.InOutSine }
        PauseAnimation { duration: 10000 }
    }
}
