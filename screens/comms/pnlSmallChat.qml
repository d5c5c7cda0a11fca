import QtQuick
import Rome

// The latest lines of the chat, at the bottom of the map and no larger than needed. It doesn't catch taps.
Fader {
    id: panel

    property var entries: []
    property bool shown
    property bool isRaised  // makes room for the banner of the selected army
    property bool hidesForRing  // a building's ring is open, and the building's name may stand there
    blocksInput: false
    anchors.fill: parent

    Rectangle {
        objectName: "background"
        opacity: panel.shown && !panel.hidesForRing && panel.entries.length ? 1 : 0
        visible: opacity > 0
        Behavior on opacity { NumberAnimation { duration: panel.shown ? 0 : 1000 } }
        anchors {
            right: parent.right
            rightMargin: 24
            bottom: parent.bottom
            bottomMargin: panel.isRaised ? 124 : 28
        }
        width: list.width + 40
        height: list.height + 20
        radius: 6
        gradient: Gradient {
            orientation: Gradient.Horizontal
            GradientStop { position: 0; color: Qt.alpha(Style.dusk, 0.94) }
            GradientStop { position: 0.85; color: Qt.alpha(Style.dusk, 0.91) }
            GradientStop { position: 1; color: Qt.alpha(Style.dusk, 0.82) }
        }
        Rectangle { width: 3; height: parent.height; radius: 2; color: Style.bronze }
        Column {
            id: list
            objectName: "ChatList"
            x: 20
            y: 10
            spacing: 5
            Repeater {
                model: panel.entries.length
                Text {
                    required property int index
                    readonly property bool excerpt: true  // tools/gallery reports other texts that are cut off
                    width: Math.min(Math.ceil(implicitWidth), 560, panel.width - 64)
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    elide: Text.ElideRight
                    text: panel.entries[index] ?? ""
                    textFormat: Text.StyledText
                    color: Style.ivory
                    font { family: Style.written; pixelSize: Style.small }
                }
            }
        }
    }
}
