import QtQuick
import Rome

// An abandoned forum: its seal, its story, and a picture.
ProfilePanel {
    id: panel

    ground: "parchment"
    h: isCompact ? 560 : 786

    Item {
        width: panel.column
        height: panel.isCompact ? parent.height : 272
        UserSealAndSurround {
            id: userSeal
            objectName: "UserSealAndSurround"
            x: -8
            y: -16
            size: 224
        }
        Column {
            anchors {
                left: userSeal.right
                leftMargin: 20
                right: parent.right
                verticalCenter: parent.verticalCenter
            }
            spacing: 10
            Carved {
                objectName: "txtName"
                width: parent.width
                wrapMode: Text.Wrap
                lineHeight: 0.95
                color: Style.tyrian
                font.pixelSize: Style.large
            }
            Paragraph { objectName: "txt"; lineHeight: 1.05 }
        }
    }
    Icon {
        objectName: "AncientImage"
        anchors { right: parent.right; bottom: parent.bottom; bottomMargin: -8 }
        width: panel.column
        height: width * 400 / 620  // the picture's proportions
        size: width
    }
}
