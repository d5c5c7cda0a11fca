import QtQuick
import Rome

// A friend has joined, or there are aurei to take: a chest in the light, a sentence, at most one button.
PanelFrame {
    id: popup

    property string words
    property string below
    property bool open              // the chest has been emptied

    w: 980; h: column.height + 112
    closable: !claim.text

    Column {
        id: column
        width: parent.width
        spacing: 22
        Item {
            width: parent.width; height: 250
            Rays { anchors.centerIn: parent; size: 560 }
            Icon { objectName: "imgBottom"; anchors.centerIn: parent; size: 230; sprite: popup.open ? "vevovo_small_pile" : "vevovo_chest" }
        }
        Label { width: parent.width; horizontalAlignment: Text.AlignHCenter; wrapMode: Text.Wrap; markup: popup.words; font.pixelSize: Style.title }
        Label { objectName: "txtBottom"; visible: markup; width: parent.width; horizontalAlignment: Text.AlignHCenter; wrapMode: Text.Wrap; markup: popup.below; color: Style.inkSoft }
        Button { id: claim; objectName: "btnRectangle"; visible: text; anchors.horizontalCenter: parent.horizontalCenter; width: Math.max(320, implicitWidth); face: Style.laurel }
    }
}
