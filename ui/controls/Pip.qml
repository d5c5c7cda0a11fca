import QtQuick
import Rome

// A sign for news. Only the most urgent one on the screen is loud: a coloured Bubble that hops. The others are small,
// dark and still.
Item {
    id: pip

    property string text
    property string sprite  // shown instead of the text while the sign isn't loud
    property color face: Style.news
    property bool isLoud

    anchors { right: parent?.right; top: parent?.top; margins: -4 }
    width: quiet.width
    height: quiet.height
    z: 5

    Rectangle {
        id: quiet
        visible: (pip.text || pip.sprite) && !pip.isLoud
        width: Math.max(32, words.implicitWidth + 18)
        height: 32
        radius: 16
        color: Style.dusk
        border { width: 2; color: Style.bronzeLight }
        Strong {
            id: words
            anchors.centerIn: parent
            markup: pip.sprite ? "" : pip.text
            color: Style.gold
            font.pixelSize: Style.tiny
        }
        Icon { anchors.centerIn: parent; sprite: pip.sprite; tint: Style.gold; size: 20 }
    }
    Bubble {
        text: pip.isLoud ? pip.text : ""
        face: pip.face
        scale: 1.15
        anchors { rightMargin: -3; topMargin: -3 }
    }
}
