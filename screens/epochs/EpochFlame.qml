import QtQuick
import Rome

// A flame with the number of rounds that a house has won in this epoch.
Icon {
    id: flame
    property int roundsWon
    property int level: 1           // size of the flame, 1 to 4

    sprite: "HouseGloryScreen/Flame" + level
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
