import QtQuick
import Rome

// A flame with the number of rounds that a god's house has won in this epoch.
Icon {
    id: flame
    property int roundsWon
    property int flameSize: 1  // 1 to 4; each size has its own picture

    sprite: "HouseGloryScreen/Flame" + flameSize
    Strong {
        anchors {
            horizontalCenter: parent.horizontalCenter
            bottom: parent.bottom
            bottomMargin: flame.size * 0.02
        }
        markup: flame.roundsWon || ""
        font.pixelSize: flame.size * 0.36
    }
}
