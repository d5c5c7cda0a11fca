import QtQuick
import Rome

// A large banner with the epoch's number.
Icon {
    property int epoch: 1
    property color textColour: Style.gold
    sprite: Gods.bannerOfEpoch(epoch)
    size: 300
    anchors.verticalCenter: parent.verticalCenter
    Carved {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 118 }
        markup: Rich.roman(parent.epoch)
        color: parent.textColour
        font.pixelSize: 84
    }
}
