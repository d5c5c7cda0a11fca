import QtQuick
import QtQuick.Templates as T
import Rome

// The frame of full panels: slab, heading and exit. A panel's own items are placed on the slab, below the heading.
Fader {
    id: panel

    property alias title: header.text
    property alias ground: frame.ground
    property alias closable: exit.visible
    property real w: 1200  // width of the slab
    property real h: 800  // height of the slab
    property real shade: 0.45  // darkens what lies behind; below 0 the map can still be used
    property bool coversOthers: shade >= 0  // blurs the map, and keeps input from it and from panels below
    property bool delaysNews: true  // news waits until this panel is closed
    property bool punches: true  // grows and shrinks a little when it opens
    property point offset  // offset from the middle of the screen
    property real marginTop: 42  // margin at the screen's upper edge
    property real marginBottom: 42  // margin at the screen's lower edge
    // The greatest `w` and `h` that fit the screen. A panel that is shrunk for its width has room for a greater `h`.
    readonly property real maxWidth: width - 48
    readonly property real maxHeight: whole.freeHeight * Math.max(1, w / maxWidth)
    readonly property real shrinkFactor: Math.min(1, maxWidth / w, whole.freeHeight / h)  // larger panels are shrunk

    // Return the parts of `offset` that place the slab's left or upper edge there on the screen.
    function offsetToX(x) { return (x - (width - w * shrinkFactor) / 2) / shrinkFactor }
    function offsetToY(y) { return (y - (height - h * shrinkFactor) / 2) / shrinkFactor }

    default property alias body: inner.data
    property alias corner: corner.data  // another button in the place of the back button

    anchors.fill: parent

    T.Button {  // the darkened area around the panel; a tap there closes the panel
        objectName: "closeMask"
        readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
        anchors.fill: parent
        visible: panel.shade >= 0
        focusPolicy: Qt.NoFocus
        wheelEnabled: true  // keeps the wheel from the map
        background: Rectangle { color: Style.veil; opacity: panel.shade }
    }
    Item {
        id: whole
        readonly property real freeHeight: panel.height - panel.marginTop - panel.marginBottom
        // Larger than the panel with its edges: while the panel fades, nothing outside this item is drawn.
        width: Math.max(panel.width, panel.w + 120)
        height: Math.max(panel.height, panel.h + 120)
        anchors {
            centerIn: parent
            verticalCenterOffset: (panel.marginTop - panel.marginBottom) / 2
        }
        // Fades as one picture, not each part by itself. Not with software rendering: Qt draws such a layer upside
        // down, and reads beyond the bounds of small layers within it, which can crash the program.
        layer.enabled: panel.opacity < 1 && GraphicsInfo.api !== GraphicsInfo.Software
        scale: panel.shrinkFactor

        FocusScope {
            objectName: "mainPanel"
            anchors {
                centerIn: parent
                horizontalCenterOffset: panel.offset.x
                verticalCenterOffset: panel.offset.y
            }
            width: panel.w
            height: panel.h

            Frame { id: frame; anchors.fill: parent }
            Item {
                objectName: "Content"
                anchors.fill: parent

                Item {
                    id: inner
                    anchors { fill: parent; margins: 40; topMargin: header.text ? 64 : 40 }
                }
                Heading {
                    id: header
                    objectName: "imgHeader"
                    visible: text
                    anchors {
                        horizontalCenter: parent.horizontalCenter
                        verticalCenter: parent.top
                    }
                    scale: Style.scaleToFit(implicitWidth, panel.w - 180)  // shrinks long translations
                }
                Column {  // buttons for the panel's parts, on its edge; BehaviourPanel creates them from `entry`
                    objectName: "LowerButtonsLayoutGroup"
                    readonly property bool worksAfterWorldEnd: true
                    property Component entry: Medal {
                        face: checkable && !checked ? Style.dusk : Style.tyrian
                    }
                    anchors {
                        horizontalCenter: parent.left
                        horizontalCenterOffset: 12
                        top: parent.top
                        topMargin: 92
                    }
                    spacing: 14
                }
                Item {  // the upper left corner
                    id: corner
                    x: -16
                    y: -16
                    Medal {
                        objectName: "btnBack"
                        worksAfterWorldEnd: true
                        sprite: "IcnBack"
                        visible: false
                    }
                }
                ExitButton { id: exit; objectName: "btnExit"; worksAfterWorldEnd: true }
            }
        }
    }
}
