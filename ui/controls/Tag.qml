import QtQuick
import Rome

// A number or a few words on a small round plate, with or without a picture. They shrink if it is given too small a
// width.
Plate {
    id: tag

    property alias markup: words.markup
    property alias textColour: words.color
    property alias sprite: picture.sprite
    property alias tint: picture.tint

    visible: markup
    implicitWidth: Math.max(1.25 * height, words.x + words.implicitWidth + 0.65 * height)
    height: 38
    radius: height / 2
    face: Style.dusk
    Row {
        anchors.centerIn: parent
        spacing: 0.1 * tag.height
        Icon { id: picture; size: 0.68 * tag.height; anchors.verticalCenter: parent.verticalCenter }
        Strong {
            id: words
            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(implicitWidth, tag.width - 0.3 * tag.height - x)
            fontSizeMode: Text.HorizontalFit
            color: Style.ivory
            font.pixelSize: Math.round(0.62 * tag.height)
        }
    }
}
