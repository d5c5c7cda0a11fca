import QtQuick
import Rome

// The frame rate: the first figure is the mean of five frames, each further one of fifteen.
Fader {
    id: panel

    property int fps
    property int framesLeft: 5  // until the next figure
    property var times: []  // of the frames since the last figure, in seconds

    anchors.fill: parent
    FrameAnimation {
        running: panel.visible
        onTriggered: {
            if (panel.framesLeft < 1) {
                panel.fps = panel.times.length / panel.times.reduce((sum, time) => sum + time, 0)
                panel.times = []
                panel.framesLeft = 15
            }
            panel.times.push(frameTime)
            --panel.framesLeft
        }
    }
    Rectangle {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 110  // a place without other displays on all maps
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
