import QtQuick
import Rome

// The light on what is due: it breathes once, then rests, and nothing is drawn meanwhile.
Rectangle {
    id: glow
    property real rest: 0  // its opacity …
    property real then: 0.8
    color: "#fff6da"
    SequentialAnimation on opacity {
        running: glow.visible && Style.awake; loops: Animation.Infinite
        NumberAnimation { from: glow.rest; to: glow.then; duration: 600; easing.type: Easing.InOutSine }
        NumberAnimation { to: glow.rest; duration: 600; easing.type: Easing.InOutSine }
        PauseAnimation { duration: 10000 }
    }
}
