import QtQuick
import Rome

// A text above a point of the map. Its size doesn't depend on the map's zoom.
Item {
    id: label

    property string markup
    property color color: Style.ivory
    property real textSize: Style.small
    property bool hasBackground: true
    property real fill: -1  // a bar at the foot, from 0 to 1; below 0 it is hidden
    property real maxWidth: 2000  // greatest width of the text; a longer one wraps
    readonly property real textHeight: words.implicitHeight + 14

    width: 0
    height: 0
    scale: Style.unit

    Item {
        width: words.width + 28
        height: label.textHeight
        x: -width / 2
        y: -height
        Rectangle {
            anchors.fill: parent
            visible: label.hasBackground
            radius: 4
            color: Style.plaque
            border { width: Style.hair; color: Style.bronze }
        }
        ThinBar {
            visible: label.fill >= 0
            x: 4
            y: parent.height - 8
            width: parent.width - 8
            height: 4
            fill: label.fill
            face: label.color
        }
        Strong {
            id: words
            anchors.centerIn: parent
            width: Math.min(implicitWidth, label.maxWidth)
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
            // Tinted icons take the colour of the markup around them, not that of the label.
            markup: label.markup.includes("tint=1") ? "<color=" + label.color + ">" + label.markup : label.markup
            color: label.color
            font.pixelSize: label.textSize
            style: label.hasBackground ? Text.Normal : Text.Outline
        }
    }
}
