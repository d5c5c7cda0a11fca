import QtQuick
import Rome

// The rounds that a house has won in this epoch.
Icon {
    id: flame
    property int won
    property int level: 1           // of its size, 1 to 4

    sprite: "HouseGloryScreen/Flame" + level
    Strong { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: flame.size * 0.02 } markup: flame.won || ""; font.pixelSize: flame.size * 0.36 }
}
