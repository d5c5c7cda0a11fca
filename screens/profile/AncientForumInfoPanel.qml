import QtQuick
import Rome

// An abandoned forum: its seal, its story, and a picture.
PanelFrame {
    id: panel

    // `w` and `h` are the size of the panel, `width` and `height` that of the screen.
    readonly property bool isCompact: height < 900  // a phone: two columns instead of one
    readonly property real column: 700
    readonly property real columnGap: 40
    readonly property real contentMargin: 40  // of PanelFrame

    ground: "parchment"
    w: (isCompact ? 2 * column + columnGap : column) + 2 * contentMargin
    h: isCompact ? 560 : 786
    shade: -1                       // the map can still be used
    readonly property real edge: 216  // x of the panel's left edge; if isCompact, the panel is centred
    readonly property real coveredAtLeft: edge + w - contentMargin  // the map's display stays right of here
    offset: isCompact ? Qt.point(0, 20) : Qt.point((w - width) / 2 + edge, (h - height) / 2 + 156)

    Item {
        width: panel.column
        height: panel.isCompact ? parent.height : 272
        UserSealAndSurround {
            id: userSeal
            objectName: "UserSealAndSurround"
            enabled: false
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
                font.pixelSize: 42
            }
            Label { objectName: "txt"; width: parent.width; wrapMode: Text.Wrap; lineHeight: 1.05 }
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
