import QtQuick
import Rome

// The ring around an army, and its banner at the foot of the screen.
Fader {
    anchors.fill: parent

    Ring { id: ring; objectName: "ring" }
    MouseArea { anchors.fill: banner }  // a tap on it is no order
    LegionBanner {
        id: banner
        objectName: "LegionBanner"
        // Not beside the army: that is where its enemies stand.
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 28 }
    }
}
