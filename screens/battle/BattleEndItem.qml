import QtQuick
import Rome

// A reward or a loss.
Item {
    id: entry

    property string sprite
    property string amount  // empty = no box
    property string description
    property string banner  // for glory: picture of the god whose house gets it
    property string hint  // explains `sprite`

    width: 100
    height: description ? about.y + about.height : 114
    opacity: 0
    scale: 0.6

    Plate {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top }
        width: 96
        height: 96
        face: "#e7d9b8"
    }
    Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        size: 80
        sprite: entry.sprite
        tint: entry.sprite.startsWith("Icn") ? Style.tyrian : "#000"  // black = unchanged
    }
    Tag { anchors.horizontalCenter: parent.horizontalCenter; y: 76; markup: entry.amount }
    Icon {
        anchors { right: parent.right; top: parent.top; rightMargin: -12; topMargin: -10 }
        size: 48
        sprite: entry.banner
    }
    Centred {
        id: about
        anchors.horizontalCenter: parent.horizontalCenter
        y: entry.amount ? 114 : 102
        width: 124
        maximumLineCount: 2
        visible: markup
        markup: entry.description
        elide: Text.ElideRight
        font.pixelSize: Style.tiny
        color: Style.inkSoft
    }
    Hint { text: entry.hint }
}
