import QtQuick
import Rome

// The list of friends whom the player has invited. Pending invitations can be withdrawn.
PanelFrame {
    id: panel

    property var texts: ({})  // name, age, status

    w: Math.min(1160, maxWidth)
    h: Math.min(760, maxHeight)

    Row {
        id: head
        width: parent.width
        height: 60
        Strong {
            objectName: "txtLeft"
            width: parent.width - total.width - 24
            fontSizeMode: Text.HorizontalFit
            color: Style.tyrian
        }
        Strong { id: total; objectName: "txtRight" }
    }
    Sheet {
        anchors {
            left: parent.left
            right: parent.right
            top: head.bottom
            bottom: foot.top
            bottomMargin: 18
        }
        CellTable {
            id: table
            objectName: "invitations"
            anchors { fill: parent; margins: 1 }
            columns: [
                { title: panel.texts.name, cell: "name", strong: true },
                { title: panel.texts.age, cell: "age", width: 260 },
                { title: panel.texts.status, cell: "status", width: 220 },
                { width: 130, cell: "sprite", drawing: icon }
            ]
            emptySprite: "IcnYourAlliance64"
        }
    }
    Component {  // a button to withdraw the invitation, or just a picture
        id: icon
        Item {
            id: iconCell
            readonly property string sprite: parent.cell
            readonly property int rowIndex: parent.rowIndex
            readonly property bool isButton: sprite === "IcnCancel"
            Medal {
                anchors.centerIn: parent
                visible: iconCell.isButton
                size: 56
                face: Style.clay
                sprite: "IcnCancel"
                onClicked: table.act(iconCell.rowIndex, /*option=*/0)  // a row's only option is to withdraw it
            }
            Icon { anchors.centerIn: parent; sprite: iconCell.isButton ? "" : iconCell.sprite; size: 52 }
        }
    }
    Centred {
        id: foot
        objectName: "txt"
        anchors.bottom: parent.bottom
        color: Style.inkSoft
        font.pixelSize: Style.small
    }
}
