import QtQuick
import Rome

// The last epoch has begun: he hears in time what that means.
PanelFrame {
    id: panel

    property string words
    property int epoch: 7

    w: 980; h: Math.max(470, said.implicitHeight + 150)

    Icon {
        id: cloth
        sprite: "HouseGloryScreen/banner" + Math.max(1, Math.min(7, panel.epoch))
        tint: Style.tyrian
        size: 300
        anchors.verticalCenter: parent.verticalCenter
        Strong { anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 118 } markup: Rich.roman(panel.epoch); color: Style.gold; font { family: Style.carved; pixelSize: 84; weight: Font.Normal } }
    }
    Label { id: said; objectName: "txtMessage"; anchors { left: cloth.right; leftMargin: 32; right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter } wrapMode: Text.Wrap; markup: panel.words; font.pixelSize: Style.title }
}
