import QtQuick
import Rome

// A warning from the server at the bottom of the screen, with a hopping icon. It doesn't catch taps.
Fader {
    id: panel

    property real duration  // time that the message stays, in milliseconds
    readonly property int hiddenY: 200  // offset that moves the message below the screen's edge
    signal sunk  // the message has left the screen
    function show() { riseAndSink.restart() }

    blocksInput: false
    anchors.fill: parent

    Item {
        id: toast
        objectName: "toast"
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: 34
        }
        width: Math.min(panel.width - 420, txtMessage.implicitWidth + 170)
        height: txtMessage.height + 44

        Shadow { reach: 26 }
        Plate { anchors.fill: parent; face: Style.dusk; rim: 4 }
        Warning {
            id: warning
            x: 26
            anchors { verticalCenter: parent.verticalCenter; verticalCenterOffset: -14 }
            size: 92
            transform: Translate {
                Pulse on y {
                    running: panel.visible
                    rest: 0
                    peak: -10
                    rise: 250
                    pause: 500
                }
            }
        }
        Paragraph {
            id: txtMessage
            objectName: "txtMessage"
            anchors {
                left: warning.right
                leftMargin: 24
                right: parent.right
                rightMargin: 28
                verticalCenter: parent.verticalCenter
            }
            color: Style.ivory
            font.pixelSize: Style.title
        }
        transform: Translate { id: slide; y: panel.hiddenY }
    }
    SequentialAnimation {
        id: riseAndSink
        onFinished: panel.sunk()
        NumberAnimation {
            target: slide
            property: "y"
            from: panel.hiddenY
            to: 0
            duration: 1000
            easing.type: Easing.InOutBack
        }
        PauseAnimation { duration: panel.duration }
        NumberAnimation {
            target: slide
            property: "y"
            to: panel.hiddenY
            duration: 1000
            easing.type: Easing.InOutBack
        }
    }
}
