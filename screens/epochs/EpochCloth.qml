import QtQuick
import Rome

// A large banner with the epoch's number.
Icon {
    property int epoch: 7
    property color textColour: Style.gold
    sprite: "HouseGloryScreen/banner" + Math.max(1, Math.min(7, epoch))
    size: 300
    anchors.verticalCenter: parent.verticalCenter
    Strong { anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 118 } visible: parent.epoch < 8; markup: Rich.roman(parent.epoch); color: parent.textColour; font { family: Style.carved; pixelSize: 84; weight: Font.Normal } }
}
