import QtQuick
import Rome

// The look of a short message.
Item {
    id: toast

    property string markup
    property bool isBad

    width: words.width + 130
    height: words.height + 42

    Plate { anchors.fill: parent; face: toast.isBad ? Style.clay : Style.dusk; radius: 4 }
    Icon {
        x: 26
        anchors.verticalCenter: parent.verticalCenter
        sprite: toast.isBad ? "IcnInfo" : "IcnGlory"
        tint: Style.gold
        size: 42
    }
    Paragraph {
        id: words
        x: 86
        anchors.verticalCenter: parent.verticalCenter
        width: Math.min(implicitWidth, 1000)
        markup: toast.markup
        color: Style.ivory
    }
}
