import QtQuick
import Rome
import QtQuick.Templates as T

// What full panels have in common. A template adds its own children, which land inside Content.
Fader {
    id: panel

    property alias title: header.text
    property alias ground: frame.ground
    property alias closable: exit.visible
    property real w: 1200
    property real h: 800
    property real shade: 0.45     // of what lies behind; below 0 the map stays within reach
    property bool popup: shade >= 0  // blurs the map and keeps input from it
    property bool quiet: true     // news waits: it would lie over what is read here
    property bool punches: true
    property point aside          // off the middle of the screen
    property real above: 42       // room that it leaves at the screen's upper …
    property real below: 42       // … and lower edge
    readonly property real shrunk: Math.min(1, (width - 48) / w, (height - above - below) / h)  // small screens show all of it
    readonly property real tallest: (height - above - below) * Math.max(1, w / (width - 48))  // for `h`: what a window has room for

    default property alias body: inner.data

    anchors.fill: parent

    T.Button {
        objectName: "closeMask"
        readonly property bool reads: true  // closing and reading go on when the world has ended
        anchors.fill: parent
        visible: panel.shade >= 0
        focusPolicy: Qt.NoFocus
        background: Rectangle { color: "#1a0a10"; opacity: panel.shade }
    }
    Item {
        id: whole
        // All of the panel lies within, or the fading picture would lack its edges.
        width: Math.max(panel.width, panel.w + 120); height: Math.max(panel.height, panel.h + 120)
        anchors { centerIn: parent; verticalCenterOffset: (panel.above - panel.below) / 2 }
        // Fades as one picture, not piece by piece. Without a graphics card Qt paints such a picture upside down, and then
        // reads beyond small pieces in it, which ended the game now and then.
        layer.enabled: panel.opacity < 1 && GraphicsInfo.api !== GraphicsInfo.Software
        scale: panel.shrunk

        FocusScope {
            objectName: "mainPanel"
            anchors { centerIn: parent; horizontalCenterOffset: panel.aside.x; verticalCenterOffset: panel.aside.y }
            width: panel.w; height: panel.h

            Frame { id: frame; anchors.fill: parent }
            Item {
                objectName: "Content"
                anchors.fill: parent

                Item { id: inner; anchors { fill: parent; margins: 40; topMargin: header.text ? 64 : 40 } }
                Heading {
                    id: header
                    objectName: "imgHeader"
                    visible: text
                    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
                    scale: Math.min(1, (panel.w - 180) / implicitWidth)  // long translations
                }
                Column {  // ways to the panel's parts, on its edge
                    objectName: "LowerButtonsLayoutGroup"
                    readonly property bool reads: true
                    property Component entry: Medal { size: 76; face: checkable && !checked ? Style.dusk : Style.tyrian }
                    anchors { horizontalCenter: parent.left; horizontalCenterOffset: 12; top: parent.top; topMargin: 92 }
                    spacing: 14
                }
                Medal {
                    objectName: "btnBack"
                    readonly property bool reads: true
                    sprite: "IcnBack"
                    size: 76
                    visible: false
                    anchors { horizontalCenter: parent.left; verticalCenter: parent.top; horizontalCenterOffset: 22; verticalCenterOffset: 22 }
                }
                Medal {
                    id: exit
                    objectName: "btnExit"
                    readonly property bool reads: true
                    sprite: "IcnCancel"
                    size: 76
                    anchors { horizontalCenter: parent.right; verticalCenter: parent.top; horizontalCenterOffset: -22; verticalCenterOffset: 22 }
                }
            }
        }
    }
}
