import QtQuick
import Rome

// The deletion of the player's account. The request can be cancelled until it is carried out.
PanelFrame {
    id: panel

    property string sprite
    property bool isDangerous  // this view can lead to the deletion
    property bool isFirstButtonDangerous  // it leads to the deletion, so it is red
    property var notes: []

    w: 960
    h: texts.height + 210

    Disc { id: sign; size: 136; face: panel.isDangerous ? Style.clay : Style.tyrian; sprite: panel.sprite }
    Column {
        id: texts
        objectName: "txt"
        anchors { left: sign.right; leftMargin: 36; right: parent.right; rightMargin: 12 }
        spacing: 18
        Paragraph { objectName: "txtWhat"; lineHeight: 1.1; font.pixelSize: Style.title }
        Repeater {
            model: panel.notes
            Paragraph {
                required property string modelData
                width: texts.width
                markup: modelData
                color: Style.inkSoft
            }
        }
    }
    Row {
        objectName: "bottomButtons"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        spacing: 20
        component ActionButton: Button { width: Math.min(Math.max(260, implicitWidth), (panel.w - 140) / 2) }
        ActionButton {
            objectName: "btn1"
            face: panel.isFirstButtonDangerous ? Style.clay : Style.tyrian
        }
        ActionButton { objectName: "btn2"; face: Style.stone }
    }
}
