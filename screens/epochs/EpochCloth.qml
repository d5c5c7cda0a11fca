import QtQuick
import Rome

// A large banner with the epoch's number. After the end of the world, the number is hidden.
Icon {
    readonly property int lastEpoch: 7
    property int epoch: lastEpoch
    property color textColour: Style.gold
    sprite: "HouseGloryScreen/banner" + Math.max(1, Math.min(lastEpoch, epoch))
    size: 300
    anchors.verticalCenter: parent.verticalCenter
    Carved {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 118 }
        visible: parent.epoch <= parent.lastEpoch
        markup: Rich.roman(parent.epoch)
        color: parent.textColour
        font.pixelSize: 84
    }
}
