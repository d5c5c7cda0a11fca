import QtQuick
import Rome

// A letter in the list: sender, time, subject and the beginning of the text.
Tappable {
    id: line

    property var mail: ({})
    readonly property bool unread: !mail.isRead

    background: RowGround {
        row: line
        Rectangle { z: -1; anchors.fill: parent; visible: line.unread; color: "#fff8e0" }
    }
    contentItem: Item {
        Icon {
            x: 24
            anchors.verticalCenter: parent.verticalCenter
            sprite: line.unread ? "IcnMail" : "IcnRead"
            tint: line.unread ? Style.tyrian : "#b09c84"
            size: 50
        }
        Column {
            id: sender
            x: 100
            width: 290
            anchors.verticalCenter: parent.verticalCenter
            Strong {
                width: parent.width
                elide: Text.ElideRight
                markup: line.mail.name ?? ""
                color: line.unread ? Style.tyrian : Style.inkSoft
                font.pixelSize: Style.body
            }
            Label {
                width: parent.width
                elide: Text.ElideRight
                markup: line.mail.date ?? ""
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
        }
        Column {
            anchors {
                left: sender.right
                leftMargin: 24
                right: parent.right
                rightMargin: 28
                verticalCenter: parent.verticalCenter
            }
            Strong {
                width: parent.width
                elide: Text.ElideRight
                markup: line.mail.title ?? ""
                color: line.unread ? Style.ink : Style.inkSoft
                font.pixelSize: Style.body
            }
            Paragraph {
                readonly property bool excerpt: true  // tools/gallery reports other texts that are cut off
                maximumLineCount: line.height > 120 ? 2 : 1
                elide: Text.ElideRight
                markup: line.mail.body ?? ""
                color: Style.inkSoft
                font.pixelSize: Style.small
            }
        }
    }
}
