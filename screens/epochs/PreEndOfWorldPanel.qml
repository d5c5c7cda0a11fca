import QtQuick
import Rome

// Warns the player that the world's last epoch has begun, that the current round may be the last one, and explains the
// consequences.
PanelFrame {
    id: panel

    property string message
    property int epoch: 1

    w: 980
    h: Math.max(470, label.implicitHeight + 150)

    EpochCloth { id: cloth; epoch: panel.epoch; tint: Style.tyrian }
    Paragraph {
        id: label
        objectName: "txtMessage"
        anchors {
            left: cloth.right
            leftMargin: 32
            right: parent.right
            rightMargin: 8
            verticalCenter: parent.verticalCenter
        }
        markup: panel.message
        font.pixelSize: Style.title
    }
}
