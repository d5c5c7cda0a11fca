import QtQuick
import Rome

// A line of the chat, beside the player's seal. Further lines of the same player have neither seal nor name.
Item {
    id: line

    property string name
    property string seal
    property string time
    property string date
    property string message
    property bool isOwn
    property bool continuesLast

    height: bubble.height + (continuesLast ? 4 : 16)

    Seal {
        visible: !line.continuesLast
        x: line.isOwn ? parent.width - width : 0
        y: bubble.y
        size: 56
        design: line.seal
    }
    Rectangle {
        id: bubble
        anchors.bottom: parent.bottom
        x: line.isOwn ? parent.width - width - 72 : 72
        width: Math.max(messageLabel.width, head.visible ? head.width : 0) + 44
        height: messageLabel.height + (head.visible ? head.height : 0) + 22
        radius: 12
        color: line.isOwn ? "#ecd9de" : "#fffdf6"
        border { width: Style.hair; color: line.isOwn ? "#b98a9e" : "#d3bd95" }
        Row {
            id: head
            visible: !line.continuesLast
            x: 22
            y: 10
            spacing: Style.gap
            Strong {
                id: author
                markup: line.name
                color: Style.tyrian
                font.pixelSize: Style.small
            }
            Label {
                markup: line.time
                color: Style.inkSoft
                font.pixelSize: Style.tiny
                anchors.baseline: author.baseline
            }
        }
        Paragraph {
            id: messageLabel
            x: 22
            y: head.visible ? head.y + head.height : 10
            width: Math.min(implicitWidth, line.width * 0.7)
            markup: line.message
        }
        Hint { text: line.date }
    }
}
