import QtQuick
import Rome

// A sign that draws attention to its parent: it hops every few seconds. Taps on it reach the parent.
Loader {
    id: bubble

    property string text  // if empty, the bubble is hidden
    property color face: Style.news
    property real hop: 10  // height of a hop
    property bool hopping  // from the start of a hop until the bubble falls again; other items can move with it

    anchors { right: parent.right; top: parent.top; rightMargin: -8; topMargin: -10 }
    active: text
    onActiveChanged: hopping = false
    z: 5

    sourceComponent: Item {
        width: Math.max(38, words.implicitWidth + 20)
        height: 38

        Rectangle {
            id: disc
            anchors.fill: parent
            radius: height / 2
            border { width: 2; color: Style.ivory }
            gradient: Blend { from: Qt.lighter(bubble.face, 1.4); to: bubble.face }
            Strong {
                id: words
                anchors.centerIn: parent
                markup: bubble.text
                color: Style.ivory
                font.pixelSize: Style.small
            }
        }
        Timer {  // each bubble hops at its own time
            running: disc.visible
            repeat: true
            interval: 2900 + 2000 * Math.random()
            onTriggered: leap.start()
        }
        SequentialAnimation {
            id: leap
            ScriptAction { script: bubble.hopping = true }
            NumberAnimation {
                target: disc
                property: "y"
                to: -bubble.hop
                duration: 200
                easing.type: Easing.InOutBack
            }
            PauseAnimation { duration: 100 }
            NumberAnimation { target: disc; property: "rotation"; to: 20; duration: 100 }
            NumberAnimation { target: disc; property: "rotation"; to: -20; duration: 200 }
            NumberAnimation { target: disc; property: "rotation"; to: 0; duration: 100 }
            ScriptAction { script: bubble.hopping = false }
            NumberAnimation {
                target: disc
                property: "y"
                to: 0
                duration: 200
                easing.type: Easing.InOutBack
            }
        }
    }
}
