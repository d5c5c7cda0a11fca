import QtQuick
import Rome

// Lights up once on a row or card, to show where it is.
Rectangle {
    id: glow
    anchors.fill: parent
    color: Style.gold
    opacity: 0
    SequentialAnimation {
        running: true
        onFinished: glow.destroy()
        NumberAnimation {
            target: glow
            property: "opacity"
            to: 0.9
            duration: 300
            easing.type: Easing.OutQuad
        }
        NumberAnimation {
            target: glow
            property: "opacity"
            to: 0
            duration: 300
            easing.type: Easing.InQuad
        }
    }
}
