import QtQuick
import Rome

// A number or a few words on a small round plate. They shrink if it is given too small a width.
Plate {
    id: tag

    property alias markup: words.markup
    property alias textColour: words.color

    visible: markup
    implicitWidth: Math.max(1.25 * height, words.implicitWidth + 0.65 * height)
    height: 38
    radius: height / 2
    face: Style.dusk
    Strong {
        id: words
        anchors.centerIn: parent
        width: Math.min(implicitWidth, parent.width - 0.3 * parent.height)
        fontSizeMode: Text.HorizontalFit
        color: Style.ivory
        font.pixelSize: Math.round(0.62 * tag.height)
    }
}
