import QtQuick
import Rome

// A popup about invitations: a chest or a pile of aurei before rays, a sentence, and at most one button.
PanelFrame {
    id: popup

    property string message
    property string bottomText
    property bool isClaimed  // shows the aurei that the player has received, in place of the chest

    w: 980
    h: column.height + 112
    closable: !claim.text  // if there is a button, it leads on to the next aurei to claim

    Column {
        id: column
        width: parent.width
        spacing: 22
        Item {
            width: parent.width
            height: 250
            Rays { anchors.centerIn: parent; size: 560 }
            Icon {
                objectName: "imgBottom"
                anchors.centerIn: parent
                size: 230
                sprite: popup.isClaimed ? "vevovo_small_pile" : "vevovo_chest"
            }
        }
        Centred { markup: popup.message; font.pixelSize: Style.title }
        Centred {
            objectName: "txtBottom"
            visible: markup
            markup: popup.bottomText
            color: Style.inkSoft
        }
        Button {
            id: claim
            objectName: "btnRectangle"
            visible: text
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.max(320, implicitWidth)
            face: Style.laurel
        }
    }
}
