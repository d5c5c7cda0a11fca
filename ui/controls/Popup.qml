import QtQuick
import Rome

// A slab over the contents of a PanelFrame, which it darkens up to the frame's edge.
Fader {
    id: popup

    default property alias body: slab.data
    property alias title: heading.text
    property alias ornate: frame.ornate
    property alias closable: exit.visible
    property real w: 860  // width of the slab
    property real h: 600  // height of the slab
    signal closed  // by the exit button, or by a tap beside the slab

    anchors { fill: parent; margins: -34; topMargin: -58 }  // the margins of PanelFrame, up to its border

    MouseArea {
        anchors.fill: parent
        onClicked: popup.closed()
        onWheel: {}
        Rectangle { anchors.fill: parent; color: Style.veil; opacity: 0.6 }
    }
    Item {
        id: slab
        readonly property real margins: heading.text ? 130 : 32  // above and below together
        anchors { centerIn: parent; verticalCenterOffset: heading.text ? 24 : 0 }  // clear of the panel's own heading
        width: popup.w
        height: popup.h
        scale: Style.scaleToFit(height, popup.height - margins)
        Frame { id: frame; anchors.fill: parent }
        Heading {
            id: heading
            visible: text
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top }
        }
        ExitButton { id: exit; z: 1; onClicked: popup.closed() }
    }
}
