import QtQuick
import Rome

// The frame rate: the first figure is the mean of five frames, each further one of fifteen.
Fader {
    id: panel

    property int fps
    property int counter: 5
    property var times: []

    anchors.fill: parent
    FrameAnimation {
        running: panel.visible
        onTriggered: {
            if (panel.counter < 1) {
                panel.fps = panel.times.length / panel.times.reduce((sum, time) => sum + time, 0)
                panel.times = []
                panel.counter = 15
            }
            panel.times.push(frameTime)
            --panel.counter
        }
    }
    Rectangle {
        anchors.horizontalCenter: parent.horizontalCenter; y: 110  // a place without other displays on all maps
        width: words.width + 40
        height: words.height + 24
        radius: 6
        color: Style.dusk
        Label {
            id: words
            anchors.centerIn: parent
            readonly property string api: [
                "unknown", "Software", "OpenVG", "OpenGL", "Direct3D 11", "Vulkan", "Metal", "no graphics"
            ][GraphicsInfo.api]
            markup: "FPS: " + panel.fps + "\nScreen W/H: " + panel.Window.width + "/" + panel.Window.height + "\n" + api
            color: Style.ivory
        }
    }
}
