import QtQuick
import Rome

// The player's link for inviting friends, and the reward for it.
BayPanel {
    id: invite

    property string title

    ShopNote {
        heading: invite.title
        goods: ["vevovo_chest", "vevovo_tiny_pile", "vevovo_small_pile"]
        Paragraph { objectName: "txtMsg" }
        Row {
            width: parent.width
            spacing: 16
            Input {
                objectName: "linkBox"
                width: parent.width - btnCopy.width - parent.spacing
                readOnly: true
                font.pixelSize: Style.body
            }
            Button { id: btnCopy; objectName: "btnCopy" }
        }
    }
    Button {
        objectName: "btnManageInvites"
        anchors.horizontalCenter: parent.horizontalCenter
        y: invite.frontCenter - height / 2
        face: Style.stone
    }
}
